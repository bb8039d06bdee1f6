using Engine.Frame;
using Engine.Screen.Pages;
using Roded.Saving;
using Roded.Settings;
using Roded.Workshop;
using ZARQ.GameScene;

namespace ZARQ.Debugging;

/// <summary>The game's own tab of the developers' window: quiet, no films, and all that can be changed while it runs.</summary>
public sealed class ZARQTab : SerializableTab
{
    public const string TabName = "ZARQ";
    public const string CONTENT_RELEASE_DEBUG = ContentReleaseViewComponent.CONTENT_RELEASE_DEBUG;
    public const string GAME_AUDIO_DEBUG = "GAME_AUDIO_DEBUG";

    private const float GridHeight = 520;

    private readonly DebugMenuButtons _buttons = new();

    public override string ContentName => TabName;

    public override void LoadElements()
    {
        if (SaveManager.Existing?.Load(GAME_AUDIO_DEBUG, false) == true)
        {
            OnDisableGameAudioToggleChanged(true);
        }
    }

    public override void Draw()
    {
        if (SaveManager.Existing is not { } saves)
        {
            return;
        }
        Gui.BeginRow();
        var isQuiet = saves.Load(GAME_AUDIO_DEBUG, false);
        if (Gui.Toggle(isQuiet, "No sound") != isQuiet)
        {
            OnDisableGameAudioToggleChanged(!isQuiet);
        }
        var hasNoFilms = saves.Load(CONTENT_RELEASE_DEBUG, false);
        if (Gui.Toggle(hasNoFilms, "No films about new worlds") != hasNoFilms)
        {
            saves.Save(CONTENT_RELEASE_DEBUG, !hasNoFilms);
        }
        if (Gui.Button("To the yard"))
        {
            DebugMenuButtons.GoToDebugLocation();
        }
        Gui.EndRow();
        _buttons.Draw(Gui.Room(GridHeight));
    }

    private static void OnDisableGameAudioToggleChanged(bool isOn)
    {
        UserPreferences.MusicEnabled = UserPreferences.SoundEffectsEnabled = UserPreferences.VoiceoversEnabled = !isOn;
        SaveManager.Existing?.Save(GAME_AUDIO_DEBUG, isOn);
    }

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Join() => Dashboard.AddContent(static () => new ZARQTab());
}
