using Engine.Objects;
using Roded.Gameplay.Tracks;
using ZARQ.Racing;
using ZARQ.WorldObjects;

namespace ZARQ.Characters;

/// <summary>Lets a pup ride on a track.</summary>
public class CharacterRaceController : BaseCharacterController
{
    public bool IsRacingActive => false;

    public float CurrentVelocity => 0;

    public float NormalizedVelocity => 0;

    public virtual eTrackMovementStateID CurrentStateID => eTrackMovementStateID.NONE;

    [AliveOrNull]
    public virtual VehicleBase Vehicle => null;

    [AliveOrNull]
    public WorldObject CurrentSandboxTrackWorldObject => null;

    public void PrepareForRace()
    {
    }

    public void AttachToTrack(TrackPath trackPath, Transform placementAnchor)
    {
    }

    public void DetachFromTrack()
    {
    }

    public void OnRaceOver()
    {
    }

    public void OnSandboxTrackFollowOver()
    {
    }

    public void ResetVehicle()
    {
    }

    public void EndCurrentState()
    {
    }

    public void PlayStuntFX()
    {
    }

    public void Pause()
    {
    }

    public void Resume()
    {
    }
}
