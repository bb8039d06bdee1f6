using System.Collections;
using System.Collections.Generic;
using Engine.Content;
using Engine.Objects;
using Roded.Debugging;

namespace ZARQ.WorldObjects;

/// <summary>Saves the state in which a world object begins next time.</summary>
[OnePerObject]
public class SaveStateController : WorldObjectBaseController, ISerializable
{
    public const string SAVE_KEY = "SavedState";

    /// <summary>Saves store the index in this list.</summary>
    [Authored]
    protected List<WorldObjectState> m_SaveableStates = [];

    protected int m_InitialStateIndex = -1;

    /// <summary>-1 when it isn't one of those that are remembered.</summary>
    public int GetSaveableStateIndex(WorldObjectState state) => m_SaveableStates.IndexOf(state);

    public void SetInitialStateIndex(int index)
    {
        if (IsKnown(index))
        {
            m_InitialStateIndex = index;
            // Whoever gives up comes back to this one, not to the one that was loaded.
            IfAlive(_worldObject)?.Context?.SetInitialState(m_SaveableStates[index], force: true);
            IfAlive(_worldObject)?.SaveState();
        }
    }

    public void SaveWorldObjectState(WorldObjectState state) => SetInitialStateIndex(GetSaveableStateIndex(state));

    public Hashtable Serialize() => IsKnown(m_InitialStateIndex) ? new Hashtable { [SAVE_KEY] = m_InitialStateIndex } : null;

    public void Deserialize(Hashtable data)
    {
        if (data[SAVE_KEY] is not int index)
        {
            return;
        }
        m_InitialStateIndex = index;
        if (IsKnown(index))
        {
            IfAlive(_worldObject)?.SetInitialState(m_SaveableStates[index]);
        }
        else
        {
            Devorni.LogError($"Saved state index {index} out of bounds [0, {m_SaveableStates.Count - 1}]", this);
        }
    }

    private bool IsKnown(int index) => index >= 0 && index < m_SaveableStates.Count;
}
