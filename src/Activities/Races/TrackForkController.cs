using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;
using Roded.Gameplay.Tracks;
using ZARQ.Characters;
using ZARQ.Racing;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>
/// A fork of a track, where a tap on a sign chooses the way. Without a tap it is the one that wasn't taken last time. Pups come along the
/// left lane, and ride slowly until the way is chosen.
/// </summary>
public sealed class TrackForkController : WorldObjectBaseController
{
    // In metres, and metres a second: so there are some seconds to choose.
    private const float SLOW_DISTANCE = 7;
    private const float SLOW_VELOCITY = 0.9f;

    /// <summary>The piece of track whose right lane goes another way.</summary>
    [Authored, Needed]
    private TrackPieceComponent m_Fork;

    [Authored]
    private List<TrackHandlerButton> m_LeftSigns = [];

    [Authored]
    private List<TrackHandlerButton> m_RightSigns = [];

    [Authored]
    private string m_RidesStateID = "Rides";

    // The pup whose taps choose the way, until it reaches the fork.
    private CharacterRaceController m_Rider;
    // The way that is taken now, or was last time.
    private bool m_IsRight;
    private bool m_IsChosen;
    private float m_Time;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        m_LeftSigns.ForEach(sign => sign.OnButtonTaped = _ => Choose(isRight: false));
        m_RightSigns.ForEach(sign => sign.OnButtonTaped = _ => Choose(isRight: true));
    }

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        m_Time += deltaTime;
        if (IfAlive(m_Rider)?.Vehicle is { CurrentTrackPath: { } path } vehicle)
        {
            if (TrackPathHelper.GetTrackPieceComponent(path) == m_Fork)
            {
                m_Rider = null;
            }
            else if (!m_IsChosen && path.Length - vehicle.CurrentDistance < SLOW_DISTANCE)
            {
                m_Rider.HoldBack(SLOW_VELOCITY, deltaTime);
            }
        }
        Show(m_LeftSigns, isRight: false, deltaTime);
        Show(m_RightSigns, isRight: true, deltaTime);
    }

    protected override void OnStateBegin(string state)
    {
        base.OnStateBegin(state);
        (m_Rider, m_IsChosen) = (null, false);
        if (state == m_RidesStateID)
        {
            m_Rider = Locator.Get<CharacterService>()?.CurrentCharacter?.GetCharacterController<CharacterRaceController>();
            Lead(!m_IsRight);
        }
    }

    private void Choose(bool isRight)
    {
        if (Alive(m_Rider))
        {
            m_IsChosen = true;
            Lead(isRight);
        }
    }

    private void Lead(bool isRight)
    {
        m_IsRight = isRight;
        var lanes = m_Fork.PathGenerator;
        var way = isRight ? lanes.RightPath : lanes.LeftPath;
        lanes.LeftPath.StartAnchor.SetForceTrackPath(way);
        lanes.LeftPath.EndAnchor.SetForceTrackPath(way);
    }

    // Shows the signs to a pup that comes to the fork. They shine in turn until one is tapped.
    private void Show(List<TrackHandlerButton> signs, bool isRight, float deltaTime)
    {
        var size = !Alive(m_Rider) ? 0 : m_IsChosen ? (isRight == m_IsRight ? 1.3f : 0.7f) : 1 + 0.12f * MathF.Sin(m_Time * 5) * (isRight ? 1 : -1);
        foreach (var sign in signs)
        {
            sign.Transform.LocalScale = Vector3.Lerp(sign.Transform.LocalScale, new Vector3(size, size, size), Maths.Clamp01(deltaTime * 10));
        }
    }
}
