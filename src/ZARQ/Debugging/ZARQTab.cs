using Engine.Frame;
using Roded.Saving;
using Roded.Settings;
using Roded.Workshop;
using ZARQ.GameScene;

namespace ZARQ.Debugging;

/// <summary>The game's own tab of the developers' window: quiet, no films, and all that can be changed while it runs.</summary>
public sealed class ZARQTab : ContentTab
{
    public const string TabName = "ZARQ";
    public const string CONTENT_RELEASE_DEBUG = ContentReleaseViewComponent.CONTENT_RELEASE_DEBUG;
    public const string GAME_AUDIO_DEBUG = "GAME_AUDIO_DEBUG";

    public override string ContentName => TabName;

    protected override IContentElement CreateContent() => new ZARQTabLayout();

    protected override void ContentInstantiated(IContentElement content)
    {
        base.ContentInstantiated(content);
        if (SaveManager.Existing is not { } saves || content is not ZARQTabLayout layout)
        {
            return;
        }
        (layout.DisableContentRelease, layout.DisableGameAudio) = (saves.Load(CONTENT_RELEASE_DEBUG, false), saves.Load(GAME_AUDIO_DEBUG, false));
        if (layout.DisableGameAudio)
        {
            // Other code may have switched a part of the sound on again.
            OnDisableGameAudioToggleChanged(true);
        }
        layout.DisableContentReleaseToggled += OnDisableContentReleaseToggleChanged;
        layout.DisableGameAudioToggled += OnDisableGameAudioToggleChanged;
    }

    private static void OnDisableGameAudioToggleChanged(bool isOn)
    {
        UserPreferences.MusicEnabled = UserPreferences.SoundEffectsEnabled = UserPreferences.VoiceoversEnabled = !isOn;
        SaveManager.Existing?.Save(GAME_AUDIO_DEBUG, isOn);
    }

    private static void OnDisableContentReleaseToggleChanged(bool isOn) => SaveManager.Existing?.Save(CONTENT_RELEASE_DEBUG, isOn);

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Join() => Dashboard.AddContent(static () => new ZARQTab());
}
