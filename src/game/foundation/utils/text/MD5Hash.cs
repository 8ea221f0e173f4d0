using System.Security.Cryptography;
using System.Text;

namespace DezoUtils;

/// <summary>Short names for long texts. It protects nothing.</summary>
public static class MD5Hash
{
    public static string Hash(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));
}
