using System.Security.Cryptography;
using System.Text;

namespace Packer;

static class AssetGuid
{
    /// <summary>32 digits that stay the same as long as the asset keeps its path.</summary>
    public static string Of(string path) => Short(SHA256.HashData(Encoding.UTF8.GetBytes(path)));

    /// <summary>The first half of a hash, which is more than enough to tell things apart.</summary>
    public static string Short(ReadOnlySpan<byte> hash) => Convert.ToHexStringLower(hash[..16]);
}
