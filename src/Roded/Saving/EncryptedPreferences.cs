using System;
using System.Globalization;
using System.Linq;
using System.Security.Cryptography;
using System.Text;
using Engine.Device;
using Roded.Debugging;

namespace Roded.Saving;

/// <summary>
/// Keeps hidden values among the preferences while there is no save file to put them in. Names and values are as earlier
/// versions wrote them, so the ciphers are old ones: they keep a curious player out, nobody else.
/// </summary>
public static class EncryptedPreferences
{
    private const int KeyLength = 10;

    // Some systems have given the old cipher up.
    private static readonly bool s_hasOldCipher = HasOldCipher();

    public static void SetValue(string key, string value)
    {
        using var cipher = MakeCipher(out var start);
        Preferences.SetText(NameOf(key), Convert.ToBase64String(cipher.EncryptCbc(Encoding.UTF8.GetBytes(LengthOf(key) + value + DeviceFacts.Id), start)));
    }

    /// <summary>Null for a value that is not there or can't be read.</summary>
    public static string GetValue(string key)
    {
        var stored = Preferences.GetText(NameOf(key));
        if (stored.Length == 0)
        {
            return null;
        }
        try
        {
            using var cipher = MakeCipher(out var start);
            return Encoding.UTF8.GetString(cipher.DecryptCbc(Convert.FromBase64String(stored), start))[LengthOf(key).Length..^DeviceFacts.Id.Length];
        }
        catch (Exception exception) when (exception is FormatException or CryptographicException or ArgumentException)
        {
            Devorni.LogWarning("SaveManager", $"A hidden value can't be read: {exception.Message}");
            return null;
        }
    }

    public static void RemoveKey(string key) => Preferences.Delete(NameOf(key));

    /// <summary>Whether a preference of that name holds a hidden value.</summary>
    public static bool IsName(string name) => name.Length == 2 * SHA1.HashSizeInBytes && name.All(char.IsAsciiHexDigitUpper);

    private static string NameOf(string key)
    {
        var settings = SavingSettings.Current;
        return Convert.ToHexString(SHA1.HashData(Encoding.UTF8.GetBytes(settings.NamePrefix + DeviceFacts.Id + key + settings.NameSuffix)));
    }

    private static string LengthOf(string key) => key.Length.ToString(CultureInfo.InvariantCulture);

    private static SymmetricAlgorithm MakeCipher(out byte[] start)
    {
        var id = DeviceFacts.Id;
        SymmetricAlgorithm cipher = s_hasOldCipher ? RC2.Create() : Aes.Create();
        var key = Encoding.UTF8.GetBytes(id[..KeyLength]);
        cipher.Key = s_hasOldCipher ? key : SHA256.HashData(key);
        start = Encoding.UTF8.GetBytes(id[^KeyLength..])[..8];
        Array.Resize(ref start, cipher.BlockSize / 8);
        return cipher;
    }

    private static bool HasOldCipher()
    {
        try
        {
            using var cipher = RC2.Create();
            return cipher.EncryptCbc(new byte[8], new byte[8]).Length > 0;
        }
        catch (CryptographicException)
        {
            return false;
        }
    }
}
