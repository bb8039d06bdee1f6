using System;
using System.Globalization;
using System.Linq;
using Engine.Objects;

namespace Roded.Projects;

/// <summary>A version as content keeps it: "1.4.2", or "1.4.2-dev" for one that is still being worked on.</summary>
[Serializable]
public sealed class SerializableVersion
{
    public const string DevSuffix = "-dev";

    [Authored]
    private string _value = "";

    [Authored]
    private bool _isDev;

    public SerializableVersion()
    {
    }

    public SerializableVersion(Version version)
    {
        ArgumentNullException.ThrowIfNull(version);
        _value = version.ToString();
    }

    public string Value => _value;

    public bool IsDev
    {
        get => _isDev;
        set => _isDev = value;
    }

    public static explicit operator SerializableVersion(Version version) => new(version);

    /// <summary>Null for an empty one; a text that is no version is an error.</summary>
    public static explicit operator Version(SerializableVersion version)
    {
        ArgumentNullException.ThrowIfNull(version);
        return string.IsNullOrEmpty(version._value) ? null : Version.Parse(version._value);
    }

    public static implicit operator string(SerializableVersion version)
    {
        ArgumentNullException.ThrowIfNull(version);
        return version.ToString();
    }

    /// <summary>
    /// Also reads the names of builds. Of the parts between "_" and "-", the last that consists of digits and points counts, or else the
    /// first: "2.0_5" is 5.0. A text without a version gives 0.0.
    /// </summary>
    public static SerializableVersion Parse(string value)
    {
        ArgumentNullException.ThrowIfNull(value);
        var parts = value.Split('_', '-');
        var candidate = parts[0];
        if (parts.Length > 1)
        {
            foreach (var part in parts)
            {
                var text = int.TryParse(part, NumberStyles.Integer, CultureInfo.CurrentCulture, out var number)
                    ? ((float)number).ToString("F2", CultureInfo.CurrentCulture)
                    : part;
                if (text.All(static c => char.IsDigit(c) || c == '.'))
                {
                    candidate = text;
                }
            }
        }
        return new SerializableVersion(TryParseVersion(candidate)) { IsDev = value.EndsWith(DevSuffix, StringComparison.Ordinal) };
    }

    public static Version TryParseVersion(string value) => Version.TryParse(value, out var version) ? version : new Version(0, 0);

    public override string ToString() => _value + (_isDev ? DevSuffix : "");
}
