using System.Collections;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.GameScene;
using ZARQ.Worlds;

namespace ZARQ.WorldObjects;

/// <summary>Keeps what the parts of a world object want to remember, all in one table of its place.</summary>
public class WorldObjectSaveLoadController : WorldObjectBaseController
{
    public static readonly Hashtable EMPTY_HASHTABLE = [];

    /// <summary>For spawners to fill, one after the other.</summary>
    public static readonly Hashtable ReusableHashtable = [];

    [Authored]
    protected Location m_Location = Location.Spirehold;

    [Authored]
    protected SceneInstanceID m_InstanceID;

    /// <summary>Each an <see cref="ISerializable"/>.</summary>
    [Authored]
    protected List<SceneComponent> m_Saveables = [];

    public Location Location => m_Location;

    public SceneInstanceID SceneInstanceID => m_InstanceID;

    public void DoSave()
    {
    }

    public void DoLoad()
    {
    }

    public void LoadData(Hashtable data)
    {
    }

    /// <summary>While there is one, it is read instead of what was saved, and nothing is saved.</summary>
    public void SetDataOverride(Hashtable data, bool doLoad)
    {
    }

    public void AddSaveable(SceneComponent saveable)
    {
    }

    /// <summary>The object begins anew next time.</summary>
    public void DoResetControllerData()
    {
    }

    /// <summary>Keeps a text that outlives every reset of the world.</summary>
    public void DoNoResetSave(string saveData, string key)
    {
    }

    public string DoNoResetLoad(string key) => null;
}
