/*
 * Manages a character's optional parts by type, both those built into its model and those loaded
 * through anchors. Initialize sets up the data of each type and puts it in a dictionary, which the
 * public methods use to find it. LoadVisual starts the anchors; each finished load comes back
 * through OnAssetInitialized, which adds the part to AllVisualInstances. From then on the part can
 * be shown, hidden and animated, until UnloadVisual or Dispose takes it down. Requests for a type
 * that the character doesn't have change no parts.
 */
using System;
using System.Collections.Generic;
using Engine.Objects;
using Roded.Debugging;
using ZARQ.Assets;
using ZARQ.Characters.Animation;

namespace ZARQ.Characters;

/// <summary>Loads, shows and moves the parts that a pup has only now and then, each kind together.</summary>
public sealed class DynamicCharacterVisualController : BaseCharacterController
{
    [Authored]
    private List<DynamicCharacterVisualData> m_DynamicVisualDatas = [];

    /// <summary>Objects that are notified when parts are loaded and unloaded.</summary>
    [Authored]
    private List<SceneObject> m_ListenerObjects = [];

    private readonly Dictionary<eDynamicCharacterVisualType, DynamicCharacterVisualData> m_VisualDictionary = [];
    /// <summary>
    /// Found once in Initialize from m_ListenerObjects; objects without the interface are left out.
    /// </summary>
    private readonly List<IDynamicCharacterVisual> m_Listeners = [];
    private CharacterAnimationController m_CharacterAnimationController;

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        m_CharacterAnimationController = character.GetCharacterController<CharacterAnimationController>();
        foreach (var visuals in m_DynamicVisualDatas)
        {
            // Must run before the merge below, which copies the instances that this call has
            // found.
            visuals.Initialize(m_CharacterAnimationController);
            if (!m_VisualDictionary.TryAdd(visuals.VisualType, visuals))
            {
                Devorni.LogWarning($"There are multiple visuals attached to {SceneObject.Name} with type {visuals.VisualType}. The internal dictionary can only support one so they are being merged", this);
                // The first data of a type stays in the dictionary and takes in the later ones, so
                // a request for the type reaches the built-in parts of them all.
                m_VisualDictionary[visuals.VisualType].Merge(visuals);
            }
        }
        foreach (var listener in m_ListenerObjects)
        {
            if (listener.GetComponent<IDynamicCharacterVisual>() is { } visual)
            {
                m_Listeners.Add(visual);
            }
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        m_CharacterAnimationController = null;
        foreach (var visuals in m_VisualDictionary.Values)
        {
            // The parts give up their animation listeners before the anchors that loaded them are
            // disposed.
            visuals.AllVisualInstances.ForEach(static visual => visual.Dispose());
            visuals.LoadableAnchors.ForEach(static anchor => anchor.Dispose());
        }
        m_VisualDictionary.Clear();
        m_Listeners.Clear();
    }

    /// <summary>Loads all missing parts of a type, one by one.</summary>
    public void LoadVisual(eDynamicCharacterVisualType visualType)
    {
        if (!m_VisualDictionary.TryGetValue(visualType, out var visuals))
        {
            return;
        }
        // Also true for a type that has only built-in parts, so asking to load one ends in this
        // warning.
        if (visuals.AllAnchorsLoaded)
        {
            Devorni.LogWarning($"Trying to load an already loaded DynamicCharacterVisualData. Type is {visualType}.", this);
            return;
        }
        foreach (var anchor in visuals.LoadableAnchors)
        {
            // Anchors that are busy or done are skipped, so a second call during loading doesn't
            // subscribe twice and add the same part twice.
            if (!anchor.IsLoading && !anchor.HasLoaded)
            {
                // Subscribed before the load starts, so that a load that finishes at once is heard
                // too.
                anchor.OnAssetInitialized += OnAssetInitialized;
                anchor.DoLoad();
            }
        }
    }

    public void UnloadVisual(eDynamicCharacterVisualType visualType)
    {
        if (m_VisualDictionary.TryGetValue(visualType, out var visuals))
        {
            visuals.Unload();
        }
    }

    /// <summary>Shows or hides all loaded parts of a type. Parts that are loaded later aren't changed.</summary>
    public void ToggleVisualVisibility(eDynamicCharacterVisualType visualType, bool shouldBeVisible)
    {
        if (m_VisualDictionary.TryGetValue(visualType, out var visuals))
        {
            visuals.AllVisualInstances.ForEach(visual => visual.SceneObject.SetActive(shouldBeVisible));
        }
        // Listeners are told even if this character has no parts of the type, since they may have
        // something of their own to switch.
        foreach (var listener in m_Listeners)
        {
            listener.ToggleVisualVisibility(visualType, shouldBeVisible);
        }
    }

    public void TriggerAnimationEvent(eDynamicCharacterVisualType visualType, eAnimationEvent animationEvent, Action onStateEnded = null, params Action[] progressionCallbacks)
    {
        if (m_VisualDictionary.TryGetValue(visualType, out var visuals))
        {
            // Each part of the type gets the same callbacks, so with two parts that know the event
            // a callback can come twice.
            visuals.AllVisualInstances.ForEach(visual => visual.TriggerAnimationEvent(animationEvent, onStateEnded, progressionCallbacks));
        }
    }

    private void OnAssetInitialized(BaseAssetAnchor anchor)
    {
        // The callback brings only the anchor, so its type is found by searching the data. The
        // handler unsubscribes after the hit, and a later LoadVisual subscribes again.
        foreach (var visuals in m_VisualDictionary.Values)
        {
            if (anchor is GenericAssetAnchor loaded && visuals.LoadableAnchors.Contains(loaded))
            {
                visuals.AddLoaded(loaded, m_CharacterAnimationController);
                anchor.OnAssetInitialized -= OnAssetInitialized;
                return;
            }
        }
        Devorni.LogError("OnAssetInitialized() callback fired for anchor that isn't in the dictionary!", this);
    }

    /// <summary>All parts of one type.</summary>
    [Serializable]
    public sealed class DynamicCharacterVisualData
    {
        public string m_CharacterVisualType;

        /// <summary>Parts that are loaded when they are needed.</summary>
        public List<GenericAssetAnchor> m_LoadableAnchors = [];

        /// <summary>Parts of the pup's own model.</summary>
        public List<AssetVisual> m_PreLoadedVisuals = [];

        /// <summary>
        /// Filled from the loadable anchors in Initialize, shortened by AddLoaded and extended
        /// again by Unload.
        /// </summary>
        private readonly List<GenericAssetAnchor> m_UnloadedAnchors = [];

        /// <summary>
        /// The authored text is converted to the type each time it is read.
        /// </summary>
        public eDynamicCharacterVisualType VisualType => m_CharacterVisualType;

        public List<GenericAssetAnchor> LoadableAnchors => m_LoadableAnchors;

        public List<AssetVisual> PreLoadedVisuals => m_PreLoadedVisuals;

        /// <summary>All parts that are loaded now.</summary>
        public List<DynamicCharacterVisual> AllVisualInstances { get; } = [];

        public bool AllAnchorsLoaded => m_UnloadedAnchors.Count == 0;

        internal void Initialize(CharacterAnimationController animationController)
        {
            m_UnloadedAnchors.Clear();
            m_UnloadedAnchors.AddRange(m_LoadableAnchors);
            foreach (var visual in m_PreLoadedVisuals)
            {
                // A built-in visual without the needed component is reported and stays out of
                // AllVisualInstances, so showing, hiding and animation events pass it by.
                if (visual.GetFirstAssetOfBaseType<DynamicCharacterVisual>() is { } found)
                {
                    found.Initialize(animationController);
                    AllVisualInstances.Add(found);
                }
                else
                {
                    Devorni.LogError($"There needs to be a DynamicCharacterVisual script referenced in the AssetVisual component on {visual.SceneObject.Name}", visual);
                }
            }
            m_LoadableAnchors.ForEach(static anchor => anchor.Initialize());
        }

        /// <summary>
        /// Expects that the other data has been initialized, because its instances are taken over
        /// as they are and not set up again.
        /// </summary>
        internal void Merge(DynamicCharacterVisualData other)
        {
            m_LoadableAnchors.AddRange(other.m_LoadableAnchors);
            m_PreLoadedVisuals.AddRange(other.m_PreLoadedVisuals);
            AllVisualInstances.AddRange(other.AllVisualInstances);
        }

        internal void AddLoaded(GenericAssetAnchor anchor, CharacterAnimationController animationController)
        {
            // The anchor counts as loaded even if its asset has no DynamicCharacterVisual; there
            // is just no part to show or animate then.
            m_UnloadedAnchors.Remove(anchor);
            if (anchor.LoadedAssetVisual.GetFirstAssetOfBaseType<DynamicCharacterVisual>() is { } visual)
            {
                visual.Initialize(animationController);
                AllVisualInstances.Add(visual);
            }
        }

        internal void Unload()
        {
            foreach (var anchor in m_LoadableAnchors)
            {
                // Anchors that haven't loaded, including those still loading, are left alone, so
                // none is put on the unloaded list a second time.
                if (!anchor.HasLoaded)
                {
                    continue;
                }
                if (anchor.LoadedAssetVisual.GetFirstAssetOfBaseType<DynamicCharacterVisual>() is { } visual)
                {
                    // The part stops listening and leaves the list before its asset is unloaded,
                    // so no later call reaches a part that is gone.
                    visual.Dispose();
                    AllVisualInstances.Remove(visual);
                }
                anchor.DoUnload();
                m_UnloadedAnchors.Add(anchor);
            }
        }
    }
}

/// <summary>Hears when a pup's changing parts are shown and hidden.</summary>
public interface IDynamicCharacterVisual
{
    void ToggleVisualVisibility(eDynamicCharacterVisualType visualType, bool shouldBeVisible);
}
