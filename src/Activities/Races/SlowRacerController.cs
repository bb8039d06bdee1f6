using Engine.Numbers;
using Engine.Objects;
using Roded.Saving;
using ZARQ.Racing;
using ZARQ.Utilities;

namespace ZARQ.WorldObjects;

/// <summary>
/// A racer who has been in the race since spring: after each race it is a metre further along a piece of the course, also after a new start
/// of the game.
/// </summary>
public sealed class SlowRacerController : WorldObjectBaseController
{
    private const string METRES_KEY = "StadiumSlowRacerMetres";

    [Authored, Needed]
    private Transform m_Racer;

    [Authored, Needed]
    private Course m_Course;

    /// <summary>From the middle of the road, to the right.</summary>
    [Authored]
    private float m_Aside = 4.6f;

    /// <summary>The state at the end of the piece, with cheers. After that the racer begins anew.</summary>
    [Authored]
    private WorldObjectState m_ArrivesState;

    private int m_Metres;

    protected internal override bool NeedsUpdates => false;

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        m_Metres = SaveManager.Existing?.Load(METRES_KEY, 0) ?? 0;
        Place();
        Hear<SandboxModeGameEvent>(OnSandboxModeChanged);
    }

    private void OnSandboxModeChanged(SandboxModeGameEvent mode)
    {
        if (mode.NewSandboxMode != SandboxModeGameEvent.SandboxMode.Racing)
        {
            return;
        }
        m_Metres = m_Metres + 1 > m_Course.Length ? 0 : m_Metres + 1;
        SaveManager.Existing?.Save(METRES_KEY, m_Metres, true);
        Place();
        if (m_Metres + 1 > m_Course.Length && Alive(m_ArrivesState))
        {
            IfAlive(_worldObject)?.Context?.SetState(m_ArrivesState);
        }
    }

    private void Place()
    {
        if (m_Course.OriginalTrackPath is { } middle)
        {
            var ratio = Maths.Clamp01(m_Metres / m_Course.Length);
            var (at, next) = (middle.GetPointOnPath(Maths.Clamp01(ratio - 0.01f)), middle.GetPointOnPath(Maths.Clamp01(ratio + 0.01f)));
            var ahead = (next - at).Normalized;
            // On the ground beside the road, however that leans.
            var place = middle.GetPointOnPath(ratio) + Vector3.Cross(Vector3.Up, ahead) * m_Aside;
            m_Racer.SetPose(new Vector3(place.X, m_Racer.Position.Y, place.Z), Quaternion.Look(ahead, Vector3.Up));
        }
    }
}
