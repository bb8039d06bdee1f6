using System;
using System.Collections.Generic;
using System.Runtime.CompilerServices;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Utilities;
using ZARQ.VFX;

namespace ZARQ.WorldObjects;

/// <summary>Lets the parts around a figure flash now and then until the player pulls at one.</summary>
public class DinoHintController : WorldObjectBaseController
{
    private const string ColorKey = "_Color";

    // Seconds.
    private const float WhiteFlashDuration = 0.58f;

    /// <summary>Seconds between two flashes.</summary>
    [Authored]
    private float m_FlashFrequency = 2;

    /// <summary>Seconds more before the first.</summary>
    [Authored]
    private float m_FlashStartDelay;

    [Authored]
    private List<OutlineEffect> m_OutlineEffects = [];

    [Authored]
    private Material m_FillMaterial;

    [Authored]
    private Material m_MaskMaterial;

    private readonly ManualUpdateTimer m_FlashTimer = new(0) { IsHandlingPauseManager = true };
    private readonly ManualUpdateTimer m_WhiteFlashTimer = new(WhiteFlashDuration);
    private readonly ConditionalWeakTable<Mesh, object> m_AppliedOutlineMeshes = [];
    private Material m_FillDuplicatedMaterial;

    public DinoHintController()
    {
        Run(m_FlashTimer);
        Run(m_WhiteFlashTimer, OnWhiteFlashDone);
        m_WhiteFlashTimer.OnUpdate = UpdateWhiteFlash;
    }

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        m_FillDuplicatedMaterial = IfAlive(m_FillMaterial)?.Copy();
        m_OutlineEffects.ForEach(outline => outline.Initialize(m_FillDuplicatedMaterial, m_MaskMaterial, m_AppliedOutlineMeshes));
    }

    public override void Dispose()
    {
        m_OutlineEffects.ForEach(static outline => IfAlive(outline)?.Dispose());
        Destroy(m_FillDuplicatedMaterial);
        base.Dispose();
    }

    /// <summary>Called when parts can be chosen again.</summary>
    public void OnSelectionItemsActivated() => Start(m_FlashStartDelay > 0 ? OnDelayDone : StartFlashTimer, m_FlashStartDelay > 0 ? m_FlashStartDelay : m_FlashFrequency);

    /// <summary>The player knows how it is done.</summary>
    public void OnDragStarted() => StopFlashTimer();

    private void Start(Action done, float seconds)
    {
        m_FlashTimer.OnDone = done;
        m_FlashTimer.Start(seconds);
    }

    private void StopFlashTimer()
    {
        OnWhiteFlashDone();
        m_FlashTimer.Stop();
    }

    private void OnDelayDone() => Start(StartFlashTimer, m_FlashFrequency);

    private void StartFlashTimer()
    {
        m_FlashTimer.Start(m_FlashFrequency);
        ShowFlashHint();
    }

    private void ShowFlashHint()
    {
        if (!Alive(m_FillDuplicatedMaterial))
        {
            return;
        }
        OnWhiteFlashDone();
        m_OutlineEffects.ForEach(static outline => IfAlive(outline)?.EnableEffect());
        m_WhiteFlashTimer.Start(WhiteFlashDuration);
        UpdateWhiteFlash();
    }

    // The flash comes and goes, and is brightest halfway.
    private void UpdateWhiteFlash()
    {
        var ratio = m_WhiteFlashTimer.Ratio;
        IfAlive(m_FillDuplicatedMaterial)?.SetColor(ColorKey, m_FillDuplicatedMaterial.GetColor(ColorKey).WithAlpha(4 * ratio * (1 - ratio)));
    }

    private void OnWhiteFlashDone() => m_OutlineEffects.ForEach(static outline => IfAlive(outline)?.DisableEffect());
}
