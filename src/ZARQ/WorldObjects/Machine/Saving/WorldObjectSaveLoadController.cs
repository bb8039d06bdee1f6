using System.Collections;
using System.Collections.Generic;
using System.Linq;
using Engine.Content;
using Engine.Objects;
using Roded.Debugging;
using Roded.Saving;
using ZARQ.GameScene;
using ZARQ.Services;
using ZARQ.Worlds;

namespace ZARQ.WorldObjects;

/// <summary>Saves the values of a world object's parts in the table of its area.</summary>
[OnePerObject]
public class WorldObjectSaveLoadController : WorldObjectBaseController, IContentHooks
{
    public static readonly Hashtable EMPTY_HASHTABLE = [];

    /// <summary>Code that makes many objects fills this table again for each of them.</summary>
    public static readonly Hashtable ReusableHashtable = [];

    /// <summary>None for the location in which the object stands.</summary>
    [Authored]
    protected Location m_Location = Location.Spirehold;

    /// <summary>The location in which earlier versions of the game saved the object. A state that is found there is moved.</summary>
    [Authored]
    private Location m_FormerLocation = Location.None;

    [Authored]
    protected SceneInstanceID m_InstanceID;

    /// <summary>Each component has to be an <see cref="ISerializable"/>.</summary>
    [Authored]
    protected List<SceneComponent> m_Saveables = [];

    private bool m_TakesAllSaveables;
    private Hashtable m_DataOverride;
    private bool m_IsLoading;
    private bool m_IsSaveAsked;

    public Location Location => m_Location == Location.None && Alive(_worldObject) ? _worldObject.CurrentLocation : m_Location;

    [AliveOrNull]
    public SceneInstanceID SceneInstanceID => m_InstanceID;

    /// <summary>The name of the object's table; empty when nothing of it is kept.</summary>
    public string SceneInstanceGuid => Alive(m_InstanceID) ? m_InstanceID.ID ?? "" : "";

    /// <summary>Keeps everything that can be kept of an object, in the place where it stands.</summary>
    internal static WorldObjectSaveLoadController AddTo(SceneObject thing)
    {
        var instance = thing.GetComponent<SceneInstanceID>() ?? thing.AddComponent<SceneInstanceID>();
        var added = thing.AddComponent<WorldObjectSaveLoadController>();
        (added.m_InstanceID, added.m_Location, added.m_TakesAllSaveables) = (instance, Location.None, true);
        return added;
    }

    /// <summary>Content need not name them: without a list, everything that can be kept is.</summary>
    public void AfterRead()
    {
        m_InstanceID = IfAlive(m_InstanceID) ?? GetComponent<SceneInstanceID>();
        m_TakesAllSaveables = m_Saveables.Count == 0;
    }

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        if (m_TakesAllSaveables && Alive(worldObject))
        {
            m_TakesAllSaveables = false;
            // The data joins when there is something to say; timers mostly begin anew, and most lines may be said again.
            m_Saveables.AddRange(WorldObject.FindParts<SceneComponent>(worldObject.SceneObject)
                .Where(static part => part is ISerializable and not WorldObjectData and not IForgetful { BeginsAnew: true }));
        }
    }

    public void DoSave()
    {
        if (m_IsLoading)
        {
            // Saving now would replace data that hasn't been read yet, so it waits until the loading is done.
            m_IsSaveAsked = true;
            return;
        }
        if (m_DataOverride is not null || SceneInstanceGuid.Length == 0 || Locator.Get<SandboxSaveService>() is not { } saves)
        {
            return;
        }
        Hashtable merged = null;
        foreach (var saveable in m_Saveables)
        {
            if (saveable is not ISerializable writer || writer.Serialize() is not { Count: > 0 } own)
            {
                continue;
            }
            merged ??= [];
            foreach (DictionaryEntry entry in own)
            {
                if (merged.ContainsKey(entry.Key))
                {
                    Devorni.LogError($"{this} isn't saved: two of its parts keep something as \"{entry.Key}\", the second is {saveable.GetType().Name}.", this);
                    return;
                }
                merged.Add(entry.Key, entry.Value);
            }
        }
        if (merged is not null)
        {
            saves.AddSaveData(SceneInstanceGuid, Location, merged);
        }
    }

    public void DoLoad()
    {
        if (m_DataOverride is not null)
        {
            LoadData(m_DataOverride);
        }
        else if (SceneInstanceGuid.Length > 0 && Locator.Get<SandboxSaveService>() is { } saves)
        {
            if (m_FormerLocation != Location.None && m_FormerLocation != Location)
            {
                saves.Move(SceneInstanceGuid, m_FormerLocation, Location);
            }
            LoadData(saves.GetSaveData(SceneInstanceGuid, Location) ?? EMPTY_HASHTABLE);
        }
    }

    public void LoadData(Hashtable data)
    {
        m_IsLoading = true;
        foreach (var saveable in m_Saveables.ToArray())
        {
            if (saveable is ISerializable reader)
            {
                Guard.Run(reader, data, static (one, table) => one.Deserialize(table));
            }
        }
        m_IsLoading = false;
        if (m_IsSaveAsked)
        {
            m_IsSaveAsked = false;
            DoSave();
        }
    }

    /// <summary>Sets data that is read instead of the saved state. Until it is removed, nothing is saved.</summary>
    public void SetDataOverride(Hashtable data, bool doLoad)
    {
        m_DataOverride = data;
        if (doLoad && data is not null)
        {
            LoadData(data);
        }
    }

    public void AddSaveable(SceneComponent saveable)
    {
        if (!m_Saveables.Contains(saveable))
        {
            m_Saveables.Add(saveable);
        }
    }

    /// <summary>The object begins anew next time.</summary>
    public void DoResetControllerData() => Locator.Get<SandboxSaveService>()?.ResetInstanceID(SceneInstanceGuid, Location);

    /// <summary>Keeps a text that outlives every reset of the world.</summary>
    public void DoNoResetSave(string saveData, string key)
    {
        if (SceneInstanceGuid.Length > 0 && !SaveManager.IsInstanceNull)
        {
            SaveManager.Instance.Save(SceneInstanceGuid + key, saveData, true);
        }
    }

    public string DoNoResetLoad(string key)
        => SceneInstanceGuid.Length > 0 && !SaveManager.IsInstanceNull ? SaveManager.Instance.Load(SceneInstanceGuid + key, (string)null) : null;
}
