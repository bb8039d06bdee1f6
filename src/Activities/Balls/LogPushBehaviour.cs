using System.Collections.Generic;
using System.Linq;
using Engine.Drawing;
using Engine.Frame;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Audio;
using ZARQ.Audio;
using ZARQ.EditorTools;
using ZARQ.Ftux;
using ZARQ.Services;
using ZARQ.Services.Core;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>A hollow log: pushed at its middle it rolls, at its ends it turns, and butterflies come out.</summary>
public class LogPushBehaviour : WorldObjectPushBehaviour, ISpeaker
{
    /// <summary>All logs share their butterflies.</summary>
    public new const string TIMER_ID = "HollowLog";

    public const string LOOP_TIMER_ID = "HollowLogLoop";
    public const string LOOP_TIMER_TAG = "HollowLogLoop";
    public const float LOG_LOOP_COOLDOWN = 0.5f;
    public const float BUTTERFLIES_COOLDOWN_DURATION = 15;

    private const string Praise = "KESTAN_REACTIONS_IMPRESSED_RANDOM";

    private static int m_CurrentColour;

    /// <summary>Over its middle, so that it rolls.</summary>
    [Authored]
    protected float m_PushHeight = 1;

    [Authored]
    protected ParticleEmitter[] m_Butterflies = [];

    [Authored]
    protected string m_ButterfliesVO = "";

    /// <summary>The butterflies' colours, one after another.</summary>
    [Authored]
    protected Gradient[] m_ColourCycle = [];

    [Authored]
    protected TreatPayoffBehaviour m_TreatPayoffBehaviour;

    public override void Dispose()
    {
        StopLoop();
        base.Dispose();
    }

    protected override WorldObjectCollisionHandler.sCollisionData SelectCollisionData(List<WorldObjectCollisionHandler.sCollisionData> collisions)
        => collisions.FirstOrDefault(static collision => collision.CastReceiver is LogCastReceiver { DoRotation: false }, collisions[0]);

    protected override float GetForceIntensity(WorldObjectCollisionHandler.sCollisionData collision)
        => base.GetForceIntensity(collision) * (collision.CastReceiver is LogCastReceiver part ? part.ForceMultiplierRatio : 1);

    protected override Vector3 GetForcePosition(WorldObjectCollisionHandler.sCollisionData collision)
        => (collision.CastReceiver is LogCastReceiver { DoRotation: true } end ? end.Transform.Position : base.GetForcePosition(collision)) + Vector3.Up * m_PushHeight;

    protected override void SetPhysicsActive(bool isActive)
    {
        var wasHeld = Alive(m_RigidBody) && m_RigidBody.IsKinematic;
        base.SetPhysicsActive(isActive);
        if (isActive && wasHeld)
        {
            m_RigidBody.FrozenRotation = Axes.Z;
        }
    }

    protected override void ApplyForce(WorldObjectCollisionHandler.sCollisionData collision, Vector3 direction, float intensity, Vector3 position)
    {
        if (CurrentWorldObject?.WorldObjectData is not { } data || !Alive(data) || !Alive(collision.Character) || !data.IsCharacterValid(collision.Character.CharacterName))
        {
            return;
        }
        base.ApplyForce(collision, direction, intensity, position);
        (m_RigidBody.FrozenPosition, m_RigidBody.FrozenRotation) = (collision.CastReceiver is LogCastReceiver { DoRotation: true } ? Axes.All : Axes.None, Axes.Z);
        LetButterfliesOut();
        if (FtuxService.IsFTUXComplete)
        {
            PayTreats(data);
        }
        PlayLoop();
    }

    private void PayTreats(WorldObjectData data)
    {
        if (!Alive(m_TreatPayoffBehaviour))
        {
            return;
        }
        var hadTreats = m_TreatPayoffBehaviour.GiveTreats;
        m_TreatPayoffBehaviour.TriggerBehavior();
        if (hadTreats && !m_TreatPayoffBehaviour.GiveTreats)
        {
            SandboxCollisionTelemetryGameEvent.SendEvent(data);
            data.CompletedActivity = true;
        }
    }

    private void LetButterfliesOut()
    {
        if (Locator.Get<TimerService>() is not { } timers || timers.GetTimer(TIMER_ID) is { IsStarted: true })
        {
            return;
        }
        foreach (var butterflies in m_Butterflies.Where(Alive))
        {
            if (m_ColourCycle.Length > 0)
            {
                butterflies.Palette = [.. m_ColourCycle[m_CurrentColour % m_ColourCycle.Length].Keys.Select(static key => key.Color)];
            }
            butterflies.Play();
        }
        VOController.TryPlayPerSessionVO(m_ButterfliesVO, 1);
        SFX.Play("ZARQ_SB_Butterflies");
        timers.StartTimer(TIMER_ID, BUTTERFLIES_COOLDOWN_DURATION, null, keepPreviousCallbacks: false);
        m_CurrentColour = m_ColourCycle.Length > 0 ? (m_CurrentColour + 1) % m_ColourCycle.Length : 0;
        VOController.PlayVoiceOver(Praise);
    }

    // The rolling is heard for as long as somebody pushes.
    private static void PlayLoop()
    {
        if (Locator.Get<TimerService>() is not { } timers)
        {
            return;
        }
        if (timers.GetTimer(LOOP_TIMER_ID) is not { IsStarted: true })
        {
            AudioManager.Instance?.PlayLoopingSFX(LOOP_TIMER_TAG, "ZARQ_SB_LogRoll_START", "ZARQ_SB_LogRoll_LOOP", "ZARQ_SB_LogRoll_END", 1, fadeIn: false);
        }
        timers.StartTimer(LOOP_TIMER_ID, LOG_LOOP_COOLDOWN, StopLoop, keepPreviousCallbacks: false);
    }

    private static void StopLoop() => AudioManager.Existing?.StopLoopingSFX(LOOP_TIMER_TAG, fadeOut: false);

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Reset() => m_CurrentColour = 0;
}
