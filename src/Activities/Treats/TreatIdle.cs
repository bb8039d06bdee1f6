using System.Collections.Generic;
using Engine;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.Worlds;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>Lets a treat turn in the air until a pup comes for it.</summary>
public class TreatIdle : WorldObjectBehavior
{
    public const float ROTATION_DURATION = 4;

    private const float RiseSeconds = 1;

    // From this far on nobody can tell whether it moves.
    private const float Far = 60;

    /// <summary>Elsewhere treats keep the height they were given.</summary>
    private static readonly HashSet<World> WORLD_TREATS_TO_HOVER = [World.VALDRO_PUPS, World.AQUENNE, World.CORAL_REEF, World.SQUID_LANDS, World.GRANDHOLM_CASTLE, World.JET_WING];

    /// <summary>Turns, and stands at the height at which the treat hovers.</summary>
    [Authored, Needed]
    protected Transform m_RotationAnchor;

    /// <summary>Seconds for one way up or down.</summary>
    [Authored]
    protected float m_HoverSpeed = 0.8f;

    [Authored]
    protected float m_HoverHeight = 0.2f;

    private TreatController m_TreatController;
    private Tween m_StartFloatingSequence;
    private Tween m_FloatingTweener;
    private bool m_IsCollected;
    private bool m_IsFar;

    protected internal override bool NeedsUpdates => CurrentWorldObject?.IsVisibleOnScreen(allVisible: true) is true;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_TreatController = CurrentWorldObject?.GetController<TreatController>();
    }

    public override void Dispose()
    {
        m_StartFloatingSequence?.Kill();
        m_FloatingTweener?.Kill();
        base.Dispose();
    }

    /// <summary>A treat that was sent back may be collected again.</summary>
    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        m_IsCollected = false;
        if (m_StartFloatingSequence is null)
        {
            StartHovering();
        }
        m_StartFloatingSequence?.Play();
        m_FloatingTweener?.Play();
    }

    /// <summary>On its way to a pup it leaps, which it couldn't while it hovers.</summary>
    public override void DeactivateBehavior()
    {
        base.DeactivateBehavior();
        m_StartFloatingSequence?.Pause();
        m_FloatingTweener?.Pause();
    }

    // All treats turn in step, however they stand.
    public override void UpdateBehaviour(float deltaTime)
    {
        base.UpdateBehaviour(deltaTime);
        if (NeedsUpdates && !IsFar())
        {
            var turn = (float)(Clock.RealTime % ROTATION_DURATION / ROTATION_DURATION * 360);
            m_RotationAnchor.LocalEuler = new Vector3(0, turn - CurrentWorldObject.Transform.Euler.Y, 0);
        }
    }

    public override void OnVisible()
    {
        base.OnVisible();
        m_IsFar = false;
        m_FloatingTweener?.Play();
    }

    public override void OnHidden()
    {
        base.OnHidden();
        m_FloatingTweener?.Pause();
    }

    public override void OnWithinZone(ZoneDetectionCasterController caster)
    {
        if (caster.Character is { IsCurrentCharacter: true })
        {
            base.OnWithinZone(caster);
            TryCollect(caster);
        }
    }

    public override void OnZoneUpdate(ZoneDetectionCasterController caster)
    {
        if (caster.Character is { IsCurrentCharacter: true })
        {
            base.OnZoneUpdate(caster);
            TryCollect(caster);
        }
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        m_IsCollected = true;
        // The visual has to last until it has flown all the way.
        if (Alive(m_TreatController) && Alive(m_TreatController.AssetAnchor))
        {
            m_TreatController.AssetAnchor.StayLoaded = true;
        }
        CurrentWorldObject?.ForceEndCurrentState();
    }

    private bool IsFar()
    {
        var isFar = Picture.MainCamera is { } camera && (camera.Transform.Position - CurrentWorldObject.Transform.Position).LengthSquared > Far * Far;
        if (isFar != m_IsFar)
        {
            m_IsFar = isFar;
            if (isFar)
            {
                m_FloatingTweener?.Pause();
            }
            else
            {
                m_FloatingTweener?.Play();
            }
        }
        return isFar;
    }

    private void TryCollect(ZoneDetectionCasterController caster)
    {
        if (!m_IsCollected
            && caster.CanTrigger
            && caster.Character.CurrentStateID is var state
            && state != eCharacterStateID.RACING && !eCharacterStateID.IsCharacterChangingForm(state)
            && (!Alive(m_TreatController) || m_TreatController.HasVisual)
            && !ItemProgressionService.PayoffInProgress()
            && !IsAdShowingOrShown)
        {
            TriggerBehavior();
        }
    }

    private void StartHovering()
    {
        if (CurrentWorldObject is not { } treat || !WORLD_TREATS_TO_HOVER.Contains(Locator.Get<SandboxAreaService>()?.CurrentWorldType ?? World.NONE))
        {
            return;
        }
        m_StartFloatingSequence = treat.Transform.TweenPositionAxis(1, m_RotationAnchor.Position.Y, RiseSeconds).WithEase(Ease.OutSine).OnCompleted(() =>
        {
            m_FloatingTweener = treat.Transform.TweenPositionAxis(1, treat.Transform.Position.Y + m_HoverHeight, m_HoverSpeed)
                .WithEase(Ease.InOutSine)
                .WithLoops(Tween.Endless, TweenLoop.Yoyo);
            if (!treat.IsVisibleOnScreen(allVisible: true))
            {
                m_FloatingTweener.Pause();
            }
        });
    }
}
