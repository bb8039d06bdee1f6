using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.WorldObjects;

/// <summary>Replaces the wheels of the player's vehicle for a while.</summary>
public sealed class WheelSwapController : WorldObjectBaseController
{
    /// <summary>When this begins they are changed.</summary>
    [Authored]
    private string m_State = "";

    /// <summary>Seconds until its wheels are back.</summary>
    [Authored]
    private float m_Duration = 7;

    /// <summary>One for each wheel. In the air they lie here, switched off.</summary>
    [Authored]
    private List<SceneObject> m_Instead = [];

    /// <summary>Steps a second at each metre a second, and how far they go, in degrees.</summary>
    [Authored]
    private float m_Pace = 0.35f;

    [Authored]
    private float m_Swing = 38;

    private readonly List<Transform> m_Wheels = [];
    private CharacterRaceController m_Racer;
    private float m_SecondsLeft;
    private float m_Steps;

    public override void Dispose()
    {
        GiveBack();
        base.Dispose();
    }

    public override void LateUpdateController(float deltaTime)
    {
        base.LateUpdateController(deltaTime);
        if (m_Wheels.Count == 0)
        {
            return;
        }
        m_SecondsLeft -= deltaTime;
        if (m_SecondsLeft <= 0 || !Alive(m_Racer) || !m_Racer.IsRacingActive)
        {
            GiveBack();
            return;
        }
        m_Steps += m_Racer.CurrentVelocity * m_Pace * deltaTime;
        var vehicle = m_Racer.Character.Transform;
        for (var i = 0; i < m_Wheels.Count; i++)
        {
            // Wheels across from each other swing together.
            var swing = MathF.Sin((m_Steps + (i is 1 or 2 ? 0.5f : 0)) * MathF.Tau) * m_Swing;
            m_Instead[i].Transform.SetPose(m_Wheels[i].Position, vehicle.Rotation * Quaternion.FromEuler(swing, 0, 0));
        }
    }

    protected override void OnStateBegin(string state)
    {
        base.OnStateBegin(state);
        if (state != m_State || Pup is not { } pup || pup.GetCharacterController<CharacterRaceController>() is not { IsRacingActive: true } racer)
        {
            return;
        }
        GiveBack();
        (m_Racer, m_SecondsLeft) = (racer, m_Duration);
        foreach (var wheel in pup.GetCharacterController<WheelsController>()?.Wheels ?? [])
        {
            if (Alive(wheel) && m_Wheels.Count < m_Instead.Count)
            {
                m_Instead[m_Wheels.Count].SetActive(true);
                m_Wheels.Add(wheel);
                wheel.LocalScale = Vector3.Zero;
            }
        }
    }

    private void GiveBack()
    {
        foreach (var wheel in m_Wheels)
        {
            if (Alive(wheel))
            {
                wheel.LocalScale = Vector3.One;
            }
        }
        m_Wheels.Clear();
        m_Instead.ForEach(static thing => IfAlive(thing)?.SetActive(false));
    }
}
