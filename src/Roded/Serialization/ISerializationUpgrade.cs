namespace Roded.Serialization;

/// <summary>Brings data that an older version wrote to its present form. Found by itself; needs a constructor without arguments.</summary>
public interface ISerializationUpgrade
{
    /// <summary>False when it must be tried again at the next start.</summary>
    bool TryUpgrade();
}
