using Engine.Objects;

namespace ZARQ.Characters;

/// <summary>Marks in a scene where a pup has its place.</summary>
public sealed class CharacterWorldStateMarker : SceneComponent
{
    [Authored]
    private CharacterName m_CharacterName;

    [Authored]
    private CharacterWorldStateCollection m_DataCollection;

    /// <summary>Writes the marker's place down as the pup's.</summary>
    public void UpdateDataCollection()
    {
        if (Alive(m_DataCollection) && m_DataCollection.GetData(m_CharacterName) is { } data)
        {
            (data.WorldPosition, data.WorldEulerAngles) = (Transform.Position, Transform.Euler);
        }
    }
}
