/*
 * Keeps saved values in a tree of Hashtables shaped like the JSON file: a signature beside a
 * signed table that holds the data and a version. Loading decodes a file, computes the hash again
 * and puts the new tree in place only if the signatures match. Saving copies the tree under the
 * lock, then signs and encodes the copy, so values may change while the disk is busy. After
 * SaveLater, the caller reports the result through OnWritten, while Save does that itself. Events
 * about single keys are raised after the lock is released.
 */
using System;
using System.Collections;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Security.Cryptography;
using System.Text;
using System.Threading.Tasks;
using Engine.Device;
using Engine.Objects;
using Roded.Json;
using Roded.Saving.Exceptions;

namespace Roded.Saving.FileStorage;

/// <summary>
/// The save itself: values by key in one JSON text with a signature over them, so that a file that was changed or comes
/// from elsewhere is noticed. A new version takes the old one's place in one step.
/// </summary>
public sealed class SignedSaveFile : ISaveFile
{
    public static class Format
    {
        public static class Signature
        {
            public const string Key = "Signature";
        }

        public static class Signed
        {
            public const string Key = "Signed";

            public static class Data
            {
                public const string Key = "Data";
            }

            public static class Version
            {
                public const string Key = "Version";
                /// <summary>
                /// Used only for new content. A file that was read keeps its own number and is
                /// written back with it.
                /// </summary>
                public const int Value = 2;
            }
        }
    }

    /// <summary>
    /// GetBytes never puts the byte order mark in front, whatever this flag says, so SignAndEncode
    /// adds the preamble itself and Load trims it off.
    /// </summary>
    private static readonly UTF8Encoding s_characterEncoding = new(encoderShouldEmitUTF8Identifier: true);

    /// <summary>
    /// Part of the hash in the order given. A file opens only with the same salts in the same order
    /// as when it was signed.
    /// </summary>
    private readonly string[] _salts;
    private readonly SavingSettings _settings = SavingSettings.Current;
    /// <summary>
    /// Guards the tables while keys are read, changed or copied. The same thread may enter it
    /// again, as Remove does through ContainsKey.
    /// </summary>
    private readonly object _gate = new();
    private Hashtable _content;

    public SignedSaveFile(string filePath, params string[] salts)
    {
        (FilePath, _salts) = (filePath, salts);
        _content = new Hashtable
        {
            [Format.Signed.Key] = new Hashtable { [Format.Signed.Data.Key] = new Hashtable(), [Format.Signed.Version.Key] = (double)Format.Signed.Version.Value },
        };
        Sign(_content);
    }

    public event Action<SignedSaveFile> FileLoaded;
    public event Action<SignedSaveFile> FileSaved;
    public event Action<SignedSaveFile, string> KeyRemoved;
    public event Action<SignedSaveFile, string> ValueSet;

    /// <summary>Below the player's folder.</summary>
    public string FilePath { get; }

    /// <summary>Whether the values in memory were read from a file with a valid signature.</summary>
    public bool IsTrusted { get; private set; }

    public int Version => VersionOf(_content);

    private Hashtable Data => DataOf(_content);

    public void Load() => Load(FilePath);

    /// <summary>Reads another file, such as the backup. The values are still written to the usual one.</summary>
    public void Load(string path)
    {
        var bytes = UserFiles.Read(path);
        // A file that exists but gives no bytes must not pass for a missing one, or the caller
        // would start afresh over a save that may be whole.
        if (bytes is null && UserFiles.Exists(path))
        {
            throw new IOException($"Failed to read content from file (\"{path}\")");
        }
        // A missing file, or text that is no JSON object, raises no event and changes nothing. On
        // a new instance IsTrusted then stays false, which is how the caller notices.
        if (bytes is null || RodedJson.JSONDecode(Encoding.UTF8.GetString(bytes).TrimStart('\uFEFF')) is not Hashtable read)
        {
            return;
        }
        var (computed, embedded) = (ComputeSignature(read), GetEmbeddedSignature(read));
        IsTrusted = embedded is not null && CryptographicOperations.FixedTimeEquals(embedded, computed);
        if (!IsTrusted)
        {
            // The computed signature goes first and the one from the file second, so
            // ExpectedSignature is what the file claims. The values in memory are still the
            // earlier ones.
            throw new InvalidSignatureException(computed, embedded, DataOf(read) is { } data ? RodedJson.JSONEncode(data) : null);
        }
        _content = read;
        Guard.Raise(FileLoaded, this);
    }

    /// <summary>
    /// Returns true or throws, never false. A refused write and an error while encoding both reach
    /// the caller as an IOException with the cause inside, after IsTrusted was set to false.
    /// </summary>
    public bool Save()
    {
        try
        {
            if (!UserFiles.Write(FilePath, SignAndEncode(CopyContent())))
            {
                throw new IOException("The disk did not take it.");
            }
        }
        catch (Exception exception)
        {
            OnWritten(false);
            throw new IOException($"Failed to write content to file (\"{FilePath}\")", exception);
        }
        OnWritten(true);
        return true;
    }

    /// <summary>Writes the file, and then a copy, while the game goes on. The caller must call <see cref="OnWritten"/> at the end.</summary>
    public Task<bool> SaveLater(string copyPath)
    {
        // Copied before the task is made, so the signature and the text come from the same values
        // even if the game saves others meanwhile.
        var content = CopyContent();
        return UserFiles.WriteLater(() => SignAndEncode(content), [FilePath, copyPath]);
    }

    /// <summary>The disk has the file now, signed anew, or didn't take it.</summary>
    internal void OnWritten(bool isWritten)
    {
        IsTrusted = isWritten;
        if (isWritten)
        {
            Guard.Raise(FileSaved, this);
        }
    }

    public bool ContainsKey(string key)
    {
        lock (_gate)
        {
            // Data is null when a file was read that has no such table. The comparison turns that
            // into false.
            return Data?.ContainsKey(key) == true;
        }
    }

    /// <summary>
    /// An infinite number was stored as text, and the conversion reads "Infinity" back as the same
    /// float.
    /// </summary>
    public float Load(string key, float defaultValue) => Convert(key, defaultValue, static value => System.Convert.ToSingle(value, CultureInfo.InvariantCulture));

    /// <summary>
    /// Numbers come back from JSON as double and are rounded to the nearest integer, halves to the
    /// even one: 2.5 gives 2 and 3.5 gives 4. One beyond the range of int gives the default.
    /// </summary>
    public int Load(string key, int defaultValue) => Convert(key, defaultValue, static value => System.Convert.ToInt32(value, CultureInfo.InvariantCulture));

    public string Load(string key, string defaultValue) => Convert(key, defaultValue, static value => System.Convert.ToString(value, CultureInfo.InvariantCulture));

    public void Save(string key, object value)
    {
        lock (_gate)
        {
            if (Data is not { } data)
            {
                return;
            }
            // Each value must be as it will be after reading, or the signature would differ. JSON has no infinite numbers.
            data[key] = value switch
            {
                float number when !float.IsFinite(number) => number.ToString(CultureInfo.InvariantCulture),
                float number => (double)number,
                _ => value,
            };
        }
        Guard.Raise(ValueSet, this, key);
    }

    public void Remove(string key)
    {
        lock (_gate)
        {
            if (!ContainsKey(key))
            {
                return;
            }
            Data.Remove(key);
        }
        Guard.Raise(KeyRemoved, this, key);
    }

    public void Clear()
    {
        lock (_gate)
        {
            Data?.Clear();
        }
    }

    /// <summary>
    /// Replaces all values under one lock, so no reader of a key sees half of them. They go in as
    /// given, without the conversion in Save, and no event is raised.
    /// </summary>
    public void SetSignedData(IDictionary data)
    {
        lock (_gate)
        {
            Data.Clear();
            foreach (DictionaryEntry entry in data)
            {
                Data[entry.Key] = entry.Value;
            }
        }
    }

    /// <summary>
    /// Gives the default for a missing key, a stored null and a value that doesn't convert, such as
    /// "abc" read as int. Its name hides System.Convert within this class, so that one is written
    /// in full.
    /// </summary>
    private T Convert<T>(string key, T defaultValue, Func<object, T> convert)
    {
        object value;
        lock (_gate)
        {
            value = Data?[key];
        }
        try
        {
            return value is null ? defaultValue : convert(value);
        }
        catch (Exception exception) when (exception is FormatException or InvalidCastException or OverflowException)
        {
            return defaultValue;
        }
    }

    private Hashtable CopyContent()
    {
        lock (_gate)
        {
            return Copy(_content);
        }
    }

    private byte[] SignAndEncode(Hashtable content)
    {
        Sign(content);
        return [.. s_characterEncoding.Preamble, .. s_characterEncoding.GetBytes(RodedJson.JSONEncode(content))];
    }

    /// <summary>
    /// Copies inner tables too, as a shared Data table would still change during the write.
    /// </summary>
    private static Hashtable Copy(Hashtable table)
    {
        var copy = new Hashtable(table.Count);
        foreach (DictionaryEntry entry in table)
        {
            copy[entry.Key] = entry.Value is Hashtable inner ? Copy(inner) : entry.Value;
        }
        return copy;
    }

    /// <summary>
    /// The signature lies outside the signed table and isn't hashed, so signing the same content
    /// again gives the same result.
    /// </summary>
    private void Sign(Hashtable content) => content[Format.Signature.Key] = System.Convert.ToBase64String(ComputeSignature(content));

    private byte[] ComputeSignature(Hashtable content) => SHA256.HashData(Encoding.UTF8.GetBytes(PrepareHashInput(content)));

    /// <summary>
    /// Joins prefix, version, each key with its value, salts and suffix. With version 2, b = 2.0
    /// and a = "x", the middle reads "2axb2". Any change to this order or format makes existing
    /// files fail the check.
    /// </summary>
    private string PrepareHashInput(Hashtable content)
    {
        var text = new StringBuilder(_settings.SignaturePrefix);
        if (content[Format.Signed.Key] is Hashtable)
        {
            text.Append(VersionOf(content));
            // A Hashtable has no fixed order, so the keys are sorted, by character code and not by
            // the rules of a language.
            foreach (var key in (DataOf(content) ?? []).Keys.Cast<string>().Order(StringComparer.Ordinal))
            {
                // An int that was just saved and the double it becomes after reading must give the
                // same text: 5 and 5.0 both give "5".
                text.Append(key).Append(DataOf(content)[key] switch
                {
                    double number => number.ToString("R", CultureInfo.InvariantCulture),
                    var value => System.Convert.ToString(value, CultureInfo.InvariantCulture),
                });
            }
        }
        foreach (var salt in _salts)
        {
            text.Append(salt);
        }
        return text.Append(_settings.SignatureSuffix).ToString();
    }

    private static byte[] GetEmbeddedSignature(Hashtable content)
    {
        // A SHA-256 hash has 32 bytes, so 64 leave room. Text that is empty, no Base64 or too long
        // for the buffer counts as no signature.
        var bytes = new byte[64];
        return content[Format.Signature.Key] is string { Length: > 0 } text && System.Convert.TryFromBase64String(text, bytes, out var count) ? bytes[..count] : null;
    }

    private static Hashtable DataOf(Hashtable content) => (content?[Format.Signed.Key] as Hashtable)?[Format.Signed.Data.Key] as Hashtable;

    /// <summary>
    /// Gives -1 without a signed table and 0 when its version is missing or a string. Otherwise the
    /// stored value becomes an int, 2.0 giving 2.
    /// </summary>
    private static int VersionOf(Hashtable content)
        => content?[Format.Signed.Key] is not Hashtable signed ? -1 : signed[Format.Signed.Version.Key] is IConvertible version and not string ? System.Convert.ToInt32(version, CultureInfo.InvariantCulture) : 0;
}
