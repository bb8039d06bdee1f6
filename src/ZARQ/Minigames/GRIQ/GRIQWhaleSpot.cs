using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Audio;
using Roded.Colors;
using ZARQ.Utilities;
using ZARQ.WorldObjects;

namespace ZARQ.Minigames.GRIQ;

/// <summary>A blot of mud, which shrinks under water, half a second at a time.</summary>
public sealed class GRIQWhaleSpot : SceneComponent, IDisposable
{
    public enum eWhaleSpotSize
    {
        NONE = 0,
        SMALL = 1,
        MEDIUM = 2,
        BIG = 3,
    }

    public const float RESERVED_SCALE_RATIO_FOR_LAST_DEMI_SECOND = 0.75f;

    private const float DemiSecond = 0.5f;
    private const string CleanSound = "ZARQ_GRIQ_Sparkles";

    private static readonly Dictionary<eWhaleSpotSize, int> SIZE_TO_DEMI_SECONDS_TO_WASH = new()
    {
        [eWhaleSpotSize.SMALL] = 2, [eWhaleSpotSize.MEDIUM] = 4, [eWhaleSpotSize.BIG] = 6,
    };

    [Authored]
    private eWhaleSpotSize m_WhaleSpotSize;

    /// <summary>Touches on this collider hit the spot.</summary>
    [Authored, Needed]
    private Collider m_Collider;

    /// <summary>Shrinks. Its x points away from the whale.</summary>
    [Authored, Needed]
    private Transform m_VisualAnchor;

    /// <summary>One of these, by chance, is shown each time.</summary>
    [Authored]
    private List<Renderer> m_SplatsRenderers = [];

    /// <summary>The blot has an upright shape, such as a beard, and isn't turned by chance.</summary>
    [Authored]
    private bool m_IsUpright;

    [Authored, Needed]
    private SmoothieColorData m_SmoothieColorData;

    [Authored]
    private ParticleEmitter m_SplashParticles;

    [Authored]
    private ParticleEmitter m_GenericSuccesfulParticles;

    private readonly ManualUpdateTimer m_DemiSecondWashTimer = new(DemiSecond) { IsHandlingPauseManager = true };
    private readonly ManualUpdateTimer m_DemiSecondDelayWashTimer = new(DemiSecond) { IsHandlingPauseManager = true };
    private readonly List<Material> m_MaterialCopies = [];
    private int m_DemiSecondsLeftToWash;
    private int m_TotalDemiSecondsToWash;
    private float m_DurationLeftToWash;
    private float m_TotaldurationToWash;
    private Action<GRIQWhaleSpot> m_OnSpotDoneAction;

    public event Action<GRIQWhaleSpot> OnSpotDoneAction { add => Handlers.AddOnce(ref m_OnSpotDoneAction, value); remove => m_OnSpotDoneAction -= value; }

    public eWhaleSpotSize WhaleSpotSize => m_WhaleSpotSize;

    public bool IsDone => m_DemiSecondsLeftToWash == 0;

    /// <summary>Seconds until the half second that has begun counts.</summary>
    public float DurationLeftOnCurrentDemiSecond => m_DemiSecondDelayWashTimer.IsStarted ? m_DemiSecondDelayWashTimer.TimeLeft : 0;

    public void Initialize()
    {
        m_TotalDemiSecondsToWash = m_DemiSecondsLeftToWash = SIZE_TO_DEMI_SECONDS_TO_WASH[m_WhaleSpotSize];
        m_DurationLeftToWash = m_TotaldurationToWash = m_TotalDemiSecondsToWash * DemiSecond;
        m_DemiSecondWashTimer.OnUpdate = OnOneSecondWashTimerUpdate;
        m_DemiSecondWashTimer.OnDone = OnOneSecondWashTimerDone;
        m_DemiSecondDelayWashTimer.OnDone = OnOneSecondDelayWashTimerDone;
        if (m_MaterialCopies.Count > 0)
        {
            return;
        }
        foreach (var splat in m_SplatsRenderers)
        {
            var own = splat.SharedMaterials[0].Copy();
            m_MaterialCopies.Add(own);
            splat.SharedMaterials = [own];
            splat.SceneObject.SetActive(false);
        }
    }

    public void Show()
    {
        SetColliderEnable(true);
        m_VisualAnchor.SceneObject.SetActive(true);
        m_VisualAnchor.LocalScale = Vector3.One;
        m_DemiSecondsLeftToWash = m_TotalDemiSecondsToWash;
        m_DurationLeftToWash = m_TotaldurationToWash;
        var shown = SharedRandom.Range(0, m_SplatsRenderers.Count);
        for (var i = 0; i < m_SplatsRenderers.Count; i++)
        {
            m_SplatsRenderers[i].SceneObject.SetActive(i == shown);
        }
        var color = m_SmoothieColorData.GetRandomColorExceptRed();
        m_MaterialCopies[shown].SetColor("_Color", color);
        if (Alive(m_SplashParticles))
        {
            m_SplashParticles.StartColor = (SharedRandom.Value < 0.5f ? color.Lighten(0.25f) : color.Darken(0.25f)) with { A = 0.666f };
        }
        m_SplatsRenderers[shown].Transform.LocalEuler = new Vector3(m_IsUpright ? 0 : SharedRandom.Range(0f, 360f), 0, 0);
    }

    public void Hide()
    {
        SetColliderEnable(false);
        m_VisualAnchor.SceneObject.SetActive(false);
    }

    public void SetColliderEnable(bool isEnabled) => m_Collider.ComponentEnabled = isEnabled;

    /// <summary>There is water on it.</summary>
    public void Wash()
    {
        if (!IsDone && !m_DemiSecondDelayWashTimer.IsStarted)
        {
            m_DemiSecondDelayWashTimer.Start();
        }
    }

    public void ManualUpdate(float deltaTime)
    {
        m_DemiSecondWashTimer.UpdateTimer(deltaTime);
        m_DemiSecondDelayWashTimer.UpdateTimer(deltaTime);
    }

    public void Dispose()
    {
        m_DemiSecondWashTimer.Stop();
        m_DemiSecondDelayWashTimer.Stop();
        (m_DemiSecondWashTimer.OnUpdate, m_DemiSecondWashTimer.OnDone, m_DemiSecondDelayWashTimer.OnDone) = (null, null, null);
        m_MaterialCopies.ForEach(static copy => Destroy(copy));
        m_MaterialCopies.Clear();
        m_OnSpotDoneAction = null;
    }

    protected override void OnDestroyed() => Dispose();

    private void OnOneSecondDelayWashTimerDone()
    {
        m_DemiSecondsLeftToWash--;
        m_DemiSecondWashTimer.Start();
        IfAlive(m_SplashParticles)?.Play();
        // The cleaner, the higher.
        if (m_DemiSecondsLeftToWash < 8)
        {
            AudioManager.Existing?.PlaySFX($"ZARQ_GRIQ_TargetHit_{6 - m_DemiSecondsLeftToWash / 2}");
        }
    }

    private void OnOneSecondWashTimerUpdate()
    {
        m_DurationLeftToWash -= m_DemiSecondWashTimer.CurrentDeltaTime;
        // The last half second takes most of it.
        var size = m_DurationLeftToWash >= DemiSecond
            ? RESERVED_SCALE_RATIO_FOR_LAST_DEMI_SECOND + (1 - RESERVED_SCALE_RATIO_FOR_LAST_DEMI_SECOND) * (m_DurationLeftToWash - DemiSecond) / (m_TotaldurationToWash - DemiSecond)
            : MathF.Max(m_DurationLeftToWash, 0) * RESERVED_SCALE_RATIO_FOR_LAST_DEMI_SECOND;
        m_VisualAnchor.LocalScale = new Vector3(m_VisualAnchor.LocalScale.X, size, size);
    }

    private void OnOneSecondWashTimerDone()
    {
        IfAlive(m_SplashParticles)?.Stop();
        if (!IsDone || !m_VisualAnchor.SceneObject.ActiveSelf)
        {
            return;
        }
        Hide();
        IfAlive(m_GenericSuccesfulParticles)?.Play();
        AudioManager.Existing?.PlaySFX(CleanSound);
        Guard.Raise(m_OnSpotDoneAction, this);
    }
}
