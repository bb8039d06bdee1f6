using System;
using System.Security.Cryptography;
using System.Text;
using Engine.Device;
using Roded.Debugging;

namespace Roded.Saving;

/// <summary>Keeps hidden values among the preferences while there is no save file to put them in.</summary>
public static class EncryptedPreferences
{
    public static void SetValue(string key, string value)
    {
        using var cipher = MakeCipher();
        cipher.GenerateIV();
        Preferences.SetText(NameOf(key), Convert.ToBase64String([.. cipher.IV, .. cipher.EncryptCbc(Encoding.UTF8.GetBytes(value), cipher.IV)]));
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
            using var cipher = MakeCipher();
            var bytes = Convert.FromBase64String(stored);
            return Encoding.UTF8.GetString(cipher.DecryptCbc(bytes.AsSpan(16), bytes.AsSpan(0, 16)));
        }
        catch (Exception exception) when (exception is FormatException or CryptographicException or ArgumentException)
        {
            Devorni.LogWarning("SaveManager", $"A hidden value can't be read: {exception.Message}");
            return null;
        }
    }

    public static void RemoveKey(string key) => Preferences.Delete(NameOf(key));

    private static string NameOf(string key)
    {
        var settings = SavingSettings.Current;
        return Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(settings.NamePrefix + DeviceFacts.Id + key + settings.NameSuffix)));
    }

    private static Aes MakeCipher()
    {
        var cipher = Aes.Create();
        cipher.Key = SHA256.HashData(Encoding.UTF8.GetBytes(DeviceFacts.Id));
        return cipher;
    }
}
