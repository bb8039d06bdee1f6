using System;
using System.Globalization;
using System.Linq;
using System.Security.Cryptography;
using System.Text;
using Engine.Device;
using Roded.Debugging;

namespace Roded.Saving;

/// <summary>
/// Hides values among the preferences while there is no save file for them. That keeps out a curious player, but nobody else.
/// </summary>
public static class EncryptedPreferences
{
    private const int KeyLength = 10;

    // Stands before what this version writes. Base64 has no colon.
    private const string Mark = "2:";

    public static void SetValue(string key, string value)
    {
        using var cipher = MakeCipher(isOld: false, out var start);
        Preferences.SetText(NameOf(key), Mark + Convert.ToBase64String(cipher.EncryptCbc(Encoding.UTF8.GetBytes(LengthOf(key) + value + DeviceFacts.Id), start)));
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
            return stored.StartsWith(Mark, StringComparison.Ordinal) ? Read(key, stored[Mark.Length..], isOld: false) : ReadOld(key, stored);
        }
        catch (Exception exception) when (exception is FormatException or CryptographicException or ArgumentException)
        {
            Devorni.LogWarning("SaveManager", $"A hidden value can't be read: {exception.Message}");
            return null;
        }
    }

    // Earlier versions wrote whichever cipher their system had, and not which.
    private static string ReadOld(string key, string stored)
    {
        try
        {
            return Read(key, stored, isOld: false);
        }
        catch (Exception exception) when (exception is CryptographicException or ArgumentException)
        {
            return Read(key, stored, isOld: true);
        }
    }

    private static string Read(string key, string stored, bool isOld)
    {
        using var cipher = MakeCipher(isOld, out var start);
        var text = Encoding.UTF8.GetString(cipher.DecryptCbc(Convert.FromBase64String(stored), start));
        return text.StartsWith(LengthOf(key), StringComparison.Ordinal) && text.EndsWith(DeviceFacts.Id, StringComparison.Ordinal)
            ? text[LengthOf(key).Length..^DeviceFacts.Id.Length]
            : throw new CryptographicException("It was written with another key.");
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

    private static SymmetricAlgorithm MakeCipher(bool isOld, out byte[] start)
    {
        var id = DeviceFacts.Id;
        SymmetricAlgorithm cipher = isOld ? RC2.Create() : Aes.Create();
        var key = Encoding.UTF8.GetBytes(id[..KeyLength]);
        cipher.Key = isOld ? key : SHA256.HashData(key);
        start = Encoding.UTF8.GetBytes(id[^KeyLength..])[..8];
        Array.Resize(ref start, cipher.BlockSize / 8);
        return cipher;
    }
}
