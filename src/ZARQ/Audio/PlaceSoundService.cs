using ZARQ.Services;
using ZARQ.Worlds;

namespace ZARQ.Audio;

/// <summary>Lets the tune and the air follow the pup from place to place.</summary>
public sealed class PlaceSoundService : SerializedService
{
    private SandboxAreaService _areas;

    public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.Camera;

    public override eServiceUpdatePriority UpdatePriority => eServiceUpdatePriority.Camera;

    public override eServiceCleanUpPriority CleanUpPriority => eServiceCleanUpPriority.Camera;

    public override void Initialize()
    {
        _areas = Locator.Get<SandboxAreaService>();
        if (Alive(_areas))
        {
            _areas.CurrentAreaChanged += OnAreaChanged;
        }
    }

    public override void Dispose()
    {
        if (Alive(_areas))
        {
            _areas.CurrentAreaChanged -= OnAreaChanged;
        }
        ZARQAudioManager.Existing?.StopAllAmbientSFX();
    }

    private static void OnAreaChanged(Location from, Location to)
    {
        ZARQAudioManager.Instance?.PlayBackgroundMusicByLocation(to);
        ZARQAudioManager.Instance?.PlayCurrentWorldAmbientSFX();
    }
}
