namespace ZARQ.WorldObjects;

/// <summary>Joins the pieces of its object's race to two lanes.</summary>
public sealed class RacePathStitchBehaviour : WorldObjectBehavior
{
    private WorldObjectRacingController m_RacingController;

    public override void Initialize(WorldObjectContext context)
    {
        base.Initialize(context);
        m_RacingController = CurrentWorldObject?.GetController<WorldObjectRacingController>();
    }

    public override void TriggerBehavior()
    {
        base.TriggerBehavior();
        if (Alive(m_RacingController) && Alive(m_RacingController.RacePath))
        {
            m_RacingController.RacePath.StitchAllTracks();
        }
    }
}
