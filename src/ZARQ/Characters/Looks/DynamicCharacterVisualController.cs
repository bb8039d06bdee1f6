using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.Assets;
using ZARQ.Characters.Animation;

namespace ZARQ.Characters;

/// <summary>Loads, shows and moves the parts that a pup has only now and then.</summary>
public class DynamicCharacterVisualController : BaseCharacterController
{
    [Authored]
    protected List<DynamicCharacterVisualData> m_DynamicVisualDatas = [];

    /// <summary>They hear when parts come and go.</summary>
    [Authored]
    protected List<SceneObject> m_ListenerObjects = [];

    public void LoadVisual(eDynamicCharacterVisualType visualType)
    {
    }

    public void UnloadVisual(eDynamicCharacterVisualType visualType)
    {
    }

    public void ToggleVisualVisibility(eDynamicCharacterVisualType visualType, bool shouldBeVisible)
    {
    }

    public void TriggerAnimationEvent(eDynamicCharacterVisualType visualType, eAnimationEvent animationEvent, Action onStateEnded, params Action[] progressionCallbacks)
    {
    }

    /// <summary>All parts of one type.</summary>
    [Serializable]
    public sealed class DynamicCharacterVisualData
    {
        public string m_CharacterVisualType;
        public List<GenericAssetAnchor> m_LoadableAnchors = [];
        public List<AssetVisual> m_PreLoadedVisuals = [];

        public eDynamicCharacterVisualType VisualType => m_CharacterVisualType;

        public List<GenericAssetAnchor> LoadableAnchors => m_LoadableAnchors;

        public List<AssetVisual> PreLoadedVisuals => m_PreLoadedVisuals;

        /// <summary>Those that are there now.</summary>
        public List<DynamicCharacterVisual> AllVisualInstances { get; } = [];

        public bool AllAnchorsLoaded => true;
    }
}

/// <summary>Hears when a pup's changing parts are shown and hidden.</summary>
public interface IDynamicCharacterVisual
{
    void ToggleVisualVisibility(eDynamicCharacterVisualType visualType, bool shouldBeVisible);
}
