using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Services;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>A blob of juice that flies in an arc and becomes a puddle where it lands.</summary>
public sealed class FruitPuddleProjectile : WorldObjectBaseController
{
    public const string SPLATTER_ANIMATION_TRIGGER = "Splatter";
    public const string STRETCH_ANIMATION_FLOAT = "StretchBlend";

    // Seconds.
    private const float SPLATTER_EFFECTS_DURATION = 1;
    private const float FADE_OUT_DURATION = 0.5f;

    [Authored]
    private PathLerp m_PathLerp = new();

    [Authored, Needed]
    private Renderer m_Renderer;

    [Authored]
    private List<ParticleEmitter> m_ColorizedParticles = [];

    [Authored]
    private Animator m_Animator;

    /// <summary>The blob. It is there only while it flies and splatters.</summary>
    [Authored, Needed]
    private Transform m_MovingTransform;

    [Authored, Needed]
    private Transform m_DestinationAnchor;

    private readonly ManualUpdateTimer m_WaitTimer = new(0) { IsHandlingPauseManager = true };
    private Action m_OnMoveToCompleted;
    private Tween m_FadeTweener;

    public FruitPuddleProjectile() => Run(m_WaitTimer, () => m_MovingTransform.SceneObject.SetActive(false));

    public bool IsPlayingSequence => m_MovingTransform.SceneObject.ActiveSelf;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        Locator.Get<MaterialDuplicator>()?.DuplicateRendererMaterials(m_Renderer);
        m_MovingTransform.SceneObject.SetActive(false);
    }

    public override void Dispose()
    {
        m_FadeTweener?.Kill();
        Locator.Get<MaterialDuplicator>()?.RevertRenderer(m_Renderer);
        m_PathLerp.Dispose();
        base.Dispose();
    }

    /// <param name="onComplete">Called when it has landed.</param>
    public void StartSequence(Transform startAnchor, Color colour, Action onComplete)
    {
        m_ColorizedParticles.ForEach(particles => particles.StartColor = colour);
        m_FadeTweener?.Kill();
        m_WaitTimer.Stop();
        m_Renderer.SharedMaterials[0].SetColor("_Color", colour);
        m_MovingTransform.SceneObject.SetActive(true);
        m_MovingTransform.SetPose(startAnchor.Position, startAnchor.Rotation);
        m_OnMoveToCompleted = onComplete;
        m_PathLerp.Initialize(startAnchor.Position, m_DestinationAnchor.Position, m_MovingTransform, null, animateForward: true, isLocal: false);
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        if (!IsPlayingSequence)
        {
            return;
        }
        m_PathLerp.UpdatePosition(deltaTime);
        if (m_PathLerp.IsDone)
        {
            Land();
        }
        else
        {
            IfAlive(m_Animator)?.SetFloat(STRETCH_ANIMATION_FLOAT, m_PathLerp.CurrentRatio);
        }
    }

    private void Land()
    {
        if (m_WaitTimer.IsStarted)
        {
            return;
        }
        var onCompleted = m_OnMoveToCompleted;
        m_OnMoveToCompleted = null;
        onCompleted?.Invoke();
        m_MovingTransform.LocalRotation = Quaternion.Identity;
        IfAlive(m_Animator)?.SetTrigger(SPLATTER_ANIMATION_TRIGGER);
        m_FadeTweener = m_Renderer.SharedMaterials[0].TweenAlpha("_Color", 0, FADE_OUT_DURATION);
        m_WaitTimer.Start(SPLATTER_EFFECTS_DURATION);
    }
}
