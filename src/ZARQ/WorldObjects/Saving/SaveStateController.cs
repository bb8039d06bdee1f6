using System.Collections;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>Remembers in which state a world object begins next time.</summary>
public class SaveStateController : WorldObjectBaseController, ISerializable
{
    public const string SAVE_KEY = "SavedState";

    [Authored]
    protected List<WorldObjectState> m_SaveableStates = [];

    protected int m_InitialStateIndex = -1;

    /// <summary>-1 when it isn't one of those that are remembered.</summary>
    public int GetSaveableStateIndex(WorldObjectState state) => -1;

    public void SetInitialStateIndex(int index)
    {
    }

    public void SaveWorldObjectState(WorldObjectState state)
    {
    }

    public Hashtable Serialize() => null;

    public void Deserialize(Hashtable data)
    {
    }
}
