using System;

namespace Roded.Saving.Cloud;

/// <summary>How a value is kept; its name is what travels.</summary>
public enum KeyValueType
{
    Int = 0,
    Float = 1,
    String = 2,
}

/// <summary>A saved value that the account server keeps too, or, with a "*" in its name, all values of such names.</summary>
[Serializable]
public sealed class KeyValue
{
    public const string IntType = "INT";
    public const string FloatType = "FLOAT";
    public const string StringType = "STRING";

    /// <summary>The server has the key, but not the type of its value.</summary>
    public const string UnknownType = "UNKNOWN";

    public string KeyName = "";
    public string Type = IntType;

    /// <summary>Numbers are texts here too; null is no value.</summary>
    public string Value;

    public bool IsEncrypted;

    /// <summary>Goes up even if it looks unchanged.</summary>
    public bool ForceSend;

    public bool CancelRead = true;

    /// <summary>Whether the saves had no such value when they were last read.</summary>
    public bool Undeclared = true;

    public bool IsWildcard;

    /// <summary>False for what only ever comes down.</summary>
    public bool CanBeUploaded = true;

    public bool HasICloudPair;

    /// <summary>Of two machines that played apart, the one that has come further is right.</summary>
    public bool KeepsHighest;

    /// <summary>No player comes further: a server that says so, or less than nothing, is not believed.</summary>
    public float Most = float.PositiveInfinity;

    public KeyValue()
    {
    }

    public KeyValue(KeyValue other)
    {
        (KeyName, Type, Value, IsEncrypted) = (other.KeyName, other.Type, other.Value, other.IsEncrypted);
        (ForceSend, CancelRead, Undeclared, IsWildcard) = (other.ForceSend, other.CancelRead, other.Undeclared, other.IsWildcard);
        (CanBeUploaded, KeepsHighest, Most) = (other.CanBeUploaded, other.KeepsHighest, other.Most);
    }

    public bool IsDifferent(string value) => ForceSend || Undeclared || Value != value;

    public override string ToString() => $"\"{KeyName}\", \"{Type}\", \"{Value}\", \"IsEncrypted\": \"{IsEncrypted}\"";
}
