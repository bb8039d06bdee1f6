using System;
using System.Collections;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Extensions;
using Roded.FrameHooks;
using ZARQ.Assets;
using ZARQ.Characters;
using ZARQ.Culling;
using ZARQ.Progression;
using ZARQ.Seasonal;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.Worlds;

namespace ZARQ.WorldObjects;

/// <summary>Knows the kind of a treat and whether it has been collected, and controls its model.</summary>
public class TreatController : WorldObjectBaseController, ISerializable
{
    public const string IS_COLLECTED_KEY = "Cl";
    public const string IS_SUPER_TREAT_KEY = "IsSuperTreat";
    public const string ALWAYS_SPAWN_KEY = "AlwaysSpawn";
    public const string FORCE_SPAWN_KEY = "ForceSpawn";
    public const string SKIP_CRATE_PAYOFF_KEY = "SkipCratePayoff";
    public const string IS_REWARDED_KEY = "IsRewarded";

    public const float SUPER_TREAT_SIZE = 1.8f;
    public const float CHARACTER_SIZE_TWEEN_DURATION = 0.4f;
    public const float ON_FOOT_SIZE = 0.75f;

    // Many treats hand over their parts one after the other.
    private static readonly List<AssetAnchor> m_ReusableAnchorList = [];

    [Authored]
    protected AssetAnchor m_AssetAnchor;

    /// <summary>Holds the burst with which it reaches the pup.</summary>
    [Authored]
    protected AssetAnchor m_CollectedParticlesAnchor;

    [Authored]
    protected CullingGroupHandler m_CullingGroup;

    [Authored]
    protected WorldObjectState m_InactiveInitialState;

    [Authored]
    protected WorldObjectState m_SpawningInitialState;

    [Authored]
    protected WorldObjectState m_RewardedInitialState;

    /// <summary>Smaller for a pup on foot.</summary>
    [Authored, Needed]
    protected Transform m_ScaleAnchor;

    /// <summary>Larger for a super treat.</summary>
    [Authored, Needed]
    protected Transform m_VisualAnchor;

    [Authored]
    protected SphereCollider m_ZoneReceiveCollider;

    /// <summary>There even while treats are switched off.</summary>
    [Authored]
    protected bool m_AlwaysSpawn;

    [Authored]
    protected bool m_IsSeasonal;

    private readonly List<MeshRenderer> m_AllRenderers = [];

    // The visual's own; the first holds the sparks that follow it to the meter.
    private readonly List<AssetAnchor> m_LoadedAssetAnchors = [];

    private MeshRenderer m_Renderer;
    private bool _setMaterialColourPerCharacter;
    private Tween m_ScaleTween;
    private Action<TreatController> m_OnCleanedUp;

    /// <summary>Raised when the treat is removed for good; then all handlers are removed.</summary>
    public event Action<TreatController> OnCleanedUp { add => Handlers.AddOnce(ref m_OnCleanedUp, value); remove => m_OnCleanedUp -= value; }

    public bool IsSuperTreat { get; private set; }

    /// <summary>Counts without the celebration round the crate.</summary>
    public bool SkipCratePayoff { get; private set; }

    public bool IsCollected { get; private set; }

    /// <summary>The treat was given as a reward. If it vanishes, the player can't find it again.</summary>
    public bool IsRewarded { get; private set; }

    public bool HasStartedCollecting { get; private set; }

    /// <summary>It lies there for whoever comes.</summary>
    public bool IsThere => IfAlive(IfAlive(WorldObject)?.Context)?.CurrentWorldObjectState == m_SpawningInitialState;

    [AliveOrNull]
    public ParticleEmitter ParticlesToMeter { get; private set; }

    [AliveOrNull]
    public TrailRenderer TrailToMeter { get; private set; }

    [AliveOrNull]
    public AssetAnchor AssetAnchor => m_AssetAnchor;

    [AliveOrNull]
    public AssetAnchor CollectedParticlesAnchor => m_CollectedParticlesAnchor;

    public bool HasVisual => Alive(m_AssetAnchor) && Alive(m_AssetAnchor.AssetObject);

    /// <summary>The kind of activity that the treat rewards.</summary>
    public eRewardValueType RelatedPayoffRewardValueType { get; set; } = eRewardValueType.NONE;

    public string TelemetryReason { get; set; } = "";

    public string TelemetryReasonDetails { get; set; } = "";

    /// <summary>This treat completes the next prize.</summary>
    public bool IsPayoffTrigger { get; set; }

    /// <summary>The service that counts this treat.</summary>
    [AliveOrNull]
    public ItemProgressionService ItemProgressionService()
        => m_IsSeasonal ? Locator.Get<SeasonalProgressionService>() : Locator.Get<CharacterProgressionService>();

    public override void OnCurrentCharacterChanged(Character newCharacter)
    {
        base.OnCurrentCharacterChanged(newCharacter);
        m_ScaleTween?.Kill();
        var size = GetSizeFor(newCharacter);
        if (m_ScaleAnchor.LocalScale.X != size)
        {
            m_ScaleTween = m_ScaleAnchor.TweenScale(size, CHARACTER_SIZE_TWEEN_DURATION);
        }
        if (_setMaterialColourPerCharacter && Alive(newCharacter))
        {
            Locator.Get<CharacterProgressionService>()?.SetTreatColor(newCharacter.CharacterName);
        }
    }

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        var progression = Locator.Get<CharacterProgressionService>();
        if (Alive(m_AssetAnchor))
        {
            ListenToVisual(true);
            ChooseVisual(progression);
            OnVisualLoaded(m_AssetAnchor);
        }
        if (!m_IsSeasonal && Alive(progression))
        {
            if (progression.CanSpawnSuperTreat())
            {
                SetSuperTreat(true, skipCratePayoff: false);
            }
            if (progression.DoubleTreatRadius)
            {
                m_ZoneReceiveCollider.Radius *= 2;
            }
            if (!m_AlwaysSpawn && !progression.CanSpawnTreats)
            {
                SetInactiveState();
            }
        }
        m_ScaleAnchor.LocalScale = Vector3.One * GetSizeFor(Locator.Get<CharacterService>()?.CurrentCharacter);
    }

    public override void Dispose()
    {
        base.Dispose();
        m_ScaleTween?.Kill();
        UpdateRunner.UpdateCallback -= WaitForEffects;
        if (Alive(m_Renderer) && HasVisual)
        {
            RevertVisual(m_AssetAnchor);
        }
        m_AllRenderers.Clear();
        (ParticlesToMeter, TrailToMeter) = (null, null);
        ListenToVisual(false);
        var listeners = m_OnCleanedUp;
        m_OnCleanedUp = null;
        Guard.Raise(listeners, this);
    }

    /// <summary>Hides it until treats are switched on.</summary>
    public void SetInactiveState()
    {
        IfAlive(WorldObject)?.SetInitialState(m_InactiveInitialState);
        m_VisualAnchor.SceneObject.SetActive(false);
        m_ScaleTween?.Kill();
        Hear<TreatsEnabledGameEvent>(OnTreatsEnabled);
    }

    public void SetCollectedParticlesVisible()
    {
        IfAlive(m_CollectedParticlesAnchor)?.ManualSetVisible(true);
        if (m_LoadedAssetAnchors.Count == 0 || !Alive(m_LoadedAssetAnchors[0]))
        {
            return;
        }
        m_LoadedAssetAnchors[0].OnAssetInitialized += OnParticlesLoaded;
        m_LoadedAssetAnchors[0].ManualSetVisible(true);
        OnParticlesLoaded(m_LoadedAssetAnchors[0]);
    }

    public void OnStartCollecting() => HasStartedCollecting = true;

    /// <summary>The treat has reached the meter and never comes back.</summary>
    public void OnCollected()
    {
        IfAlive(m_CollectedParticlesAnchor)?.ManualSetVisible(false);
        SetCollected();
        IfAlive(WorldObject)?.SaveState();
        if (!m_IsSeasonal)
        {
            TreatCollectedGameEvent.SendEvent(this, isCollected: true);
        }
        if (!Alive(m_AssetAnchor))
        {
            return;
        }
        UpdateRunner.UpdateCallback -= WaitForEffects;
        UpdateRunner.UpdateCallback += WaitForEffects;
        // While it rests at the meter it would go on for ever.
        IfAlive(TrailToMeter)?.IsEmitting = false;
        if (m_IsSeasonal)
        {
            DisableAllVisuals();
            return;
        }
        if (Alive(m_Renderer))
        {
            m_Renderer.ComponentEnabled = false;
        }
        for (var i = 1; i < m_LoadedAssetAnchors.Count; i++)
        {
            IfAlive(m_LoadedAssetAnchors[i])?.SceneObject.SetActive(false);
        }
    }

    public void DisableAllVisuals()
    {
        foreach (var renderer in m_AllRenderers)
        {
            if (Alive(renderer))
            {
                renderer.ComponentEnabled = false;
            }
        }
    }

    public virtual Hashtable Serialize() => IsCollected ? new Hashtable { [IS_COLLECTED_KEY] = true } : null;

    /// <summary>Also how others switch a treat on while the game runs.</summary>
    public virtual void Deserialize(Hashtable data)
    {
        var wasCollected = IsCollected;
        IsCollected = data.ContainsKey(IS_COLLECTED_KEY);
        if (IsCollected)
        {
            SetCollected();
            StopLoadingVisual();
        }
        else if (wasCollected && Alive(m_AssetAnchor))
        {
            // A treat that was collected lies there again.
            ListenToVisual(true);
            m_AssetAnchor.SceneObject.SetActive(true);
            m_AssetAnchor.ManualSetVisible(IfAlive(m_CullingGroup)?.IsInvisible != true);
        }
        if (data.ContainsKey(IS_SUPER_TREAT_KEY))
        {
            SetSuperTreat(data.GetValue(IS_SUPER_TREAT_KEY, false), data.GetValue(SKIP_CRATE_PAYOFF_KEY, false));
        }
        m_AlwaysSpawn |= data.GetValue(ALWAYS_SPAWN_KEY, false);
        if (m_AlwaysSpawn || data.ContainsKey(FORCE_SPAWN_KEY) || data.ContainsKey(IS_REWARDED_KEY))
        {
            m_VisualAnchor.SceneObject.SetActive(true);
        }
        if (m_AlwaysSpawn && !IsCollected && Locator.Get<CharacterProgressionService>() is { CanSpawnTreats: false })
        {
            IfAlive(WorldObject)?.SetInitialState(m_SpawningInitialState);
            GameEventDispatcher.RemoveEventHandler<TreatsEnabledGameEvent>(OnTreatsEnabled);
        }
        if (data.ContainsKey(FORCE_SPAWN_KEY))
        {
            IfAlive(WorldObject)?.SetInitialState(m_SpawningInitialState);
        }
        if (data.ContainsKey(IS_REWARDED_KEY))
        {
            IsRewarded = true;
            ItemProgressionService()?.GivenTreats.Add(this);
            IfAlive(WorldObject)?.SetInitialState(m_RewardedInitialState);
        }
    }

    private static float GetSizeFor(Character pup) => Alive(pup) && pup.IsOnFoot ? ON_FOOT_SIZE : 1;

    private void SetCollected()
    {
        IsCollected = true;
        if (Alive(m_InactiveInitialState))
        {
            IfAlive(WorldObject)?.SetInitialState(m_InactiveInitialState);
        }
    }

    private void SetSuperTreat(bool isSuperTreat, bool skipCratePayoff)
    {
        if (isSuperTreat == IsSuperTreat)
        {
            return;
        }
        (IsSuperTreat, SkipCratePayoff) = (isSuperTreat, skipCratePayoff);
        m_VisualAnchor.LocalScale = Vector3.One * (isSuperTreat ? SUPER_TREAT_SIZE : 1);
        SetMaterial();
    }

    private void OnTreatsEnabled(TreatsEnabledGameEvent told)
    {
        if (!told.TreatsEnabled)
        {
            return;
        }
        GameEventDispatcher.RemoveEventHandler<TreatsEnabledGameEvent>(OnTreatsEnabled);
        m_VisualAnchor.SceneObject.SetActive(true);
        if (IfAlive(IfAlive(WorldObject)?.Context)?.CurrentWorldObjectState == m_InactiveInitialState)
        {
            WorldObject.ForceEndCurrentState();
        }
    }

    // Each world has its own treats.
    private void ChooseVisual(CharacterProgressionService progression)
    {
        if (m_IsSeasonal)
        {
            m_AssetAnchor.SetAssetReference(Locator.Get<SeasonalProgressionService>()?.TreatVisualReference ?? m_AssetAnchor.AssetReference);
        }
        else if (IfAlive(IfAlive(progression)?.CharacterUIDefinition)?.GetWorldTreatVisual(Locator.Get<SandboxAreaService>()?.CurrentWorldType ?? World.NONE) is { TreatVisualReference.IsKeyValid: true } visual)
        {
            _setMaterialColourPerCharacter = visual.SetMaterialColour;
            m_AssetAnchor.SetAssetReference(visual.TreatVisualReference);
        }
    }

    private void ListenToVisual(bool isListening)
    {
        if (!Alive(m_AssetAnchor))
        {
            return;
        }
        m_AssetAnchor.OnAssetInstantiated -= OnVisualLoaded;
        m_AssetAnchor.OnAssetPreUnload -= RevertVisual;
        if (isListening)
        {
            m_AssetAnchor.OnAssetInstantiated += OnVisualLoaded;
            m_AssetAnchor.OnAssetPreUnload += RevertVisual;
        }
    }

    private void OnVisualLoaded(BaseAssetAnchor anchor)
    {
        if (!HasVisual || m_AssetAnchor.AssetObject.GetComponentInChildren<AssetVisual>(true) is not { } visual)
        {
            return;
        }
        m_AllRenderers.Clear();
        m_AllRenderers.AddRange(visual.GetAllAssetsOfBaseType<MeshRenderer>());
        m_Renderer = visual.GetFirstAssetOfBaseType<MeshRenderer>();
        m_LoadedAssetAnchors.Clear();
        m_LoadedAssetAnchors.AddRange(visual.GetAllAssetsOfType<AssetAnchor>());
        for (var i = 1; i < m_LoadedAssetAnchors.Count; i++)
        {
            if (!Alive(m_LoadedAssetAnchors[i].CullingGroupHandler))
            {
                m_LoadedAssetAnchors[i].ManualSetCullingGroupHandler(m_CullingGroup);
            }
            m_LoadedAssetAnchors[i].ManualSetVisible(true);
        }
        HandOverAnchors(static (areas, anchors) => areas.AddAssetAnchors(anchors));
        TrailToMeter = visual.GetFirstAsset<TrailRenderer>();
        if (Alive(TrailToMeter))
        {
            TrailToMeter.ComponentEnabled = false;
        }
        if (!m_IsSeasonal && _setMaterialColourPerCharacter && Alive(m_Renderer))
        {
            Locator.Get<CharacterProgressionService>()?.OnTreatLoaded(m_Renderer);
            SetMaterial();
        }
    }

    // The copy goes on to another treat, as it came.
    private void RevertVisual(BaseAssetAnchor anchor)
    {
        var visual = anchor.AssetObject;
        visual.Transform.LocalScale = Vector3.One;
        visual.ChangeLayersRecursively(LayerConstants.LayerNames.DEFAULT);
        foreach (var renderer in m_AllRenderers)
        {
            if (Alive(renderer))
            {
                renderer.ComponentEnabled = true;
            }
        }
        m_AllRenderers.Clear();
        m_Renderer = null;
        if (Alive(TrailToMeter))
        {
            (TrailToMeter.ComponentEnabled, TrailToMeter.IsEmitting) = (false, true);
        }
        IfAlive(ParticlesToMeter)?.SceneObject.SetActive(false);
        foreach (var part in m_LoadedAssetAnchors)
        {
            if (Alive(part))
            {
                part.ManualSetVisible(false);
                part.OnAssetInitialized -= OnParticlesLoaded;
            }
        }
        HandOverAnchors(static (areas, anchors) => areas.RemoveAssetAnchors(anchors));
        m_LoadedAssetAnchors.Clear();
    }

    private void HandOverAnchors(Action<SandboxAreaService, List<AssetAnchor>> handOver)
    {
        m_ReusableAnchorList.Clear();
        m_ReusableAnchorList.AddRange(m_LoadedAssetAnchors);
        if (Locator.Get<SandboxAreaService>() is { } areas)
        {
            handOver(areas, m_ReusableAnchorList);
        }
        m_ReusableAnchorList.Clear();
    }

    private void OnParticlesLoaded(BaseAssetAnchor anchor)
    {
        if (Alive(anchor.AssetObject))
        {
            ParticlesToMeter = anchor.AssetObject.GetComponentInChildren<ParticleEmitter>(true);
        }
    }

    private void SetMaterial()
    {
        if (!m_IsSeasonal && _setMaterialColourPerCharacter && Alive(m_Renderer) && Locator.Get<CharacterProgressionService>() is { } progression)
        {
            m_Renderer.Material = IsSuperTreat ? progression.SuperTreatMaterial : progression.RegularTreatMaterial;
        }
    }

    // Sparks and trail die out by themselves.
    private void WaitForEffects()
    {
        if ((Alive(TrailToMeter) && !TrailToMeter.IsEmpty) || (Alive(ParticlesToMeter) && ParticlesToMeter.IsAlive))
        {
            return;
        }
        UpdateRunner.UpdateCallback -= WaitForEffects;
        StopLoadingVisual();
        if (IsRewarded)
        {
            Destroy(SceneObject);
        }
    }

    private void StopLoadingVisual()
    {
        if (Alive(m_AssetAnchor))
        {
            m_AssetAnchor.StayLoaded = false;
            m_AssetAnchor.ManualSetVisible(false);
            // Switched off it takes no other copy when the pup comes by again.
            m_AssetAnchor.SceneObject.SetActive(false);
        }
        ListenToVisual(false);
    }
}
