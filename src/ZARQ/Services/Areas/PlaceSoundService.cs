using Engine.Assets;
using Engine.Sound;
using Roded.Audio;
using ZARQ.Services;
using ZARQ.Worlds;

namespace ZARQ.Audio;

/// <summary>Lets the tune and the air follow the pup from place to place.</summary>
public sealed class PlaceSoundService : SerializedService
{
    private SandboxAreaService _areas;
    private AssetHandle<SoundClip> _music;

    // A gift takes the pup elsewhere while all that goes on holds its breath.
    private bool _isAirDue;

    public override eServiceInitializationPriority InitializationPriority => eServiceInitializationPriority.Camera;

    public override void Initialize()
    {
        _areas = Locator.Get<SandboxAreaService>();
        if (Alive(_areas))
        {
            _areas.CurrentAreaChanged += OnAreaChanged;
        }
    }

    public override void UpdateService(float deltaTime)
    {
        base.UpdateService(deltaTime);
        if (_isAirDue && AudioManager.Existing is { IsPausedLoopingSFX: false })
        {
            _isAirDue = false;
            ZARQAudioManager.Instance?.PlayCurrentWorldAmbientSFX();
        }
    }

    public override void Dispose()
    {
        if (Alive(_areas))
        {
            _areas.CurrentAreaChanged -= OnAreaChanged;
        }
        _music?.Release();
        _music = null;
        ZARQAudioManager.Existing?.StopAllAmbientSFX();
    }

    private void OnAreaChanged(Location from, Location to)
    {
        // A tune is a large file, which the pup doesn't wait for. Only that of the last place counts.
        _music?.Release();
        _music = ZARQAudioManager.Instance?.LoadMusicOf(to);
        _music?.Completed += _ => ZARQAudioManager.Instance?.PlayBackgroundMusicByLocation(to);
        _isAirDue = true;
    }
}
