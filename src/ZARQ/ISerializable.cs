using System.Collections;

namespace ZARQ;

/// <summary>A part of the world that is remembered from one game to the next.</summary>
public interface ISerializable
{
    /// <summary>Null or an empty table when there is nothing to keep.</summary>
    Hashtable Serialize();

    void Deserialize(Hashtable data);
}
