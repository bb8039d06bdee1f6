using Roded.Audio;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.Minigames.GRIQ;

/// <summary>Whales that want a bath before their picture is taken.</summary>
public sealed class GRIQView : MinigameView
{
    public const string GRIQ_AMB_LOOP_SFX_TAG = "GRIQ_AMB_LOOP_SFX_TAG";

    private const string Ambience = "ZARQ_GRIQ_Amb";

    protected override void Initialize()
    {
        base.Initialize();
        Locator.Get<CharacterService>()?.StartGame();
    }

    protected override void PlayMusic()
    {
        base.PlayMusic();
        AudioManager.Existing?.PlayLoopingSFX(GRIQ_AMB_LOOP_SFX_TAG, null, Ambience, null, 1, fadeIn: true);
    }

    protected override void Dispose()
    {
        base.Dispose();
        AudioManager.Existing?.StopLoopingSFX(GRIQ_AMB_LOOP_SFX_TAG, fadeOut: true);
    }
}
