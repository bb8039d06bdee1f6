namespace ZARQ.WorldObjects;

/// <summary>The last piece of a track, at whose end the vehicle drives off it.</summary>
public sealed class EndTrackEndSegmentController : EndSegmentController
{
    // The vehicle has come onto it.
    private bool m_LastTrackThis;

    protected override void OnStateBegin(string state)
    {
        m_LastTrackThis = false;
        base.OnStateBegin(state);
    }

    protected override void OnTrackUpdated()
    {
        var path = Vehicle?.CurrentTrackPath;
        if (!m_LastTrackThis)
        {
            m_LastTrackThis = Alive(path) && path == Lane;
        }
        else if (!Alive(path) && IsSetUp)
        {
            OnEndReached();
        }
    }

    private void OnEndReached()
    {
        m_LastTrackThis = false;
        StopListening();
        m_TrackController.DetachPlayer();
        _worldObject.ForceEndCurrentState();
    }
}
