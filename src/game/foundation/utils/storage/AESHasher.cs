using System.Security.Cryptography;
using System.Text;

namespace DezoUtils;

/// <summary>The cipher of the file that the maker's titles share. The others have it, too, so it can only change in all at once.</summary>
public static class AESHasher
{
    const int KeyLength = 16, ShortestSalt = 8, Rounds = 1000;

    /// <exception cref="ArgumentException">The salt has fewer than eight bytes.</exception>
    public static byte[] GetHashKey(string passPhrase, string salt)
    {
        byte[] grains = Encoding.UTF8.GetBytes(salt);
        if (grains.Length < ShortestSalt)
            throw new ArgumentException($"A salt has at least {ShortestSalt} bytes.", nameof(salt));
        return Rfc2898DeriveBytes.Pbkdf2(Encoding.UTF8.GetBytes(passPhrase), grains, Rounds, HashAlgorithmName.SHA1, KeyLength);
    }

    /// <summary>Enciphers bytes. What isn't a multiple of 16 bytes long is filled up with zeros.</summary>
    public static byte[] Encrypt(byte[] key, byte[] bytes)
    {
        using Aes cipher = Aes.Create();
        cipher.Key = key;
        return cipher.EncryptCbc(bytes, key, PaddingMode.Zeros);
    }

    public static string Encrypt(byte[] key, string text) => Convert.ToBase64String(Encrypt(key, Encoding.UTF8.GetBytes(text)));

    /// <summary>Deciphers bytes. The zeros at the end stay.</summary>
    public static byte[] Decrypt(byte[] key, byte[] bytes)
    {
        using Aes cipher = Aes.Create();
        cipher.Key = key;
        return cipher.DecryptCbc(bytes, key, PaddingMode.None);
    }

    public static string Decrypt(byte[] key, string base64) => Encoding.UTF8.GetString(Decrypt(key, Convert.FromBase64String(base64)));
}
