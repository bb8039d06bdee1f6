using System;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Racing;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>A stand that drives along inside an oval course to see the racer, and always arrives before it.</summary>
public sealed class RollingStandController : WorldObjectBaseController
{
    /// <summary>Seconds it takes to come after.</summary>
    private const float LAG = 0.5f;

    /// <summary>In metres a second, at most.</summary>
    private const float FASTEST = 26;

    [Authored, Needed]
    private Transform m_Stand;

    /// <summary>Between the middles of its two bends, seen from the object. One drives clockwise.</summary>
    [Authored]
    private Vector3 m_Middle;

    /// <summary>From there to the middle of each bend, along z.</summary>
    [Authored]
    private float m_HalfStraight = 30;

    [Authored]
    private float m_Radius = 5.5f;

    /// <summary>Metres that it has won by the end.</summary>
    [Authored]
    private float m_Lead = 9;

    private float m_Way = float.NaN;

    private float Round => 4 * m_HalfStraight + 2 * MathF.PI * m_Radius;

    public override void UpdateController(float deltaTime)
    {
        base.UpdateController(deltaTime);
        if (Locator.Get<CharacterService>()?.CurrentCharacter is not { } pup || pup.GetCharacterController<CharacterRaceController>() is not { IsRacingActive: true } racer || racer.CurrentStateID == eTrackMovementStateID.RACE_START)
        {
            return;
        }
        var wanted = FindWay(WorldObject.Transform.ToLocal(pup.Transform.Position)) + m_Lead * (WorldObject.GetController<WorldObjectRacingController>()?.PlayerRatio ?? 0);
        if (float.IsNaN(m_Way))
        {
            m_Way = wanted;
        }
        // The shorter way round.
        var left = Maths.Repeat(wanted - m_Way + Round / 2, Round) - Round / 2;
        m_Way = Maths.Repeat(m_Way + Math.Clamp(left / LAG, -FASTEST, FASTEST) * deltaTime, Round);
        Place(m_Way);
    }

    // From the start of the straight that one drives up, in metres.
    private float FindWay(Vector3 place)
    {
        var at = place - m_Middle;
        if (MathF.Abs(at.Z) <= m_HalfStraight)
        {
            return at.X < 0 ? at.Z + m_HalfStraight : 3 * m_HalfStraight + MathF.PI * m_Radius - at.Z;
        }
        return at.Z > 0
            ? 2 * m_HalfStraight + MathF.Atan2(at.Z - m_HalfStraight, -at.X) * m_Radius
            : 4 * m_HalfStraight + MathF.PI * m_Radius + MathF.Atan2(-at.Z - m_HalfStraight, at.X) * m_Radius;
    }

    private void Place(float way)
    {
        var (straight, bend) = (2 * m_HalfStraight, MathF.PI * m_Radius);
        var (isBack, along) = (way >= straight + bend, way % (straight + bend));
        var angle = along > straight ? (along - straight) / m_Radius : 0;
        var place = new Vector3(-MathF.Cos(angle) * m_Radius, 0, along > straight ? m_HalfStraight + MathF.Sin(angle) * m_Radius : along - m_HalfStraight);
        m_Stand.SetLocalPose(m_Middle + (isBack ? new Vector3(-place.X, 0, -place.Z) : place), Quaternion.FromEuler(0, angle * Maths.DegreesPerRadian + (isBack ? 180 : 0), 0));
    }
}
