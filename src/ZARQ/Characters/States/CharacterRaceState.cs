using ZARQ.Services;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>The pup rides on a track instead of going where the player taps.</summary>
public sealed class CharacterRaceState : CharacterActivityState
{
    private WorldObjectRacingController m_RacingController;

    public override void OnBegin()
    {
        base.OnBegin();
        EnableRacing(true);
        AttachToTrack();
    }

    public override void OnEnd()
    {
        base.OnEnd();
        LeaveRace();
    }

    public override void OnCancel()
    {
        base.OnCancel();
        LeaveRace();
    }

    private void EnableRacing(bool isRacing)
    {
        // Where an opponent goes has nothing to do with the player's taps.
        Locator.Get<TouchNavigationService>()?.NavigationOff.Set(this, isRacing && CurrentCharacter.IsCurrentCharacter);
        if (isRacing && CurrentCharacter.IsCurrentCharacter)
        {
            CurrentCharacter.StopMovementHint();
        }
        GetController<NavigationController>()?.EnableNavAgent(!isRacing);
        if (GetController<LocalTransformController>() is { } local)
        {
            local.IsEnabled = !isRacing;
        }
        if (GetController<CharacterRacingOrientationOffsetController>() is { } leaning)
        {
            leaning.IsEnabled = isRacing;
        }
    }

    // The player has the left lane.
    private void AttachToTrack()
    {
        m_RacingController = TargetWorldObject?.GetController<WorldObjectRacingController>();
        if (!Alive(m_RacingController) || GetController<CharacterRaceController>() is not { } race)
        {
            return;
        }
        var lanes = m_RacingController.RacePath;
        if (CurrentCharacter.IsCurrentCharacter)
        {
            race.AttachToTrack(lanes.InitialLeftPath, lanes.LeftStartAnchor);
        }
        else
        {
            race.AttachToTrack(lanes.InitialRightPath, lanes.RightStartAnchor);
        }
        race.PrepareForRace();
        m_RacingController.PrepareRace(CurrentCharacter);
    }

    private void LeaveRace()
    {
        if (GetController<CharacterRaceController>() is { } race)
        {
            race.DetachFromTrack();
            race.OnRaceOver();
        }
        IfAlive(m_RacingController)?.OnRaceOver();
        EnableRacing(false);
        m_RacingController = null;
    }
}
