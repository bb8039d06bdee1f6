using Engine;
using Engine.Device;
using Engine.Frame;
using Roded.Advertising.Helpers;
using Roded.Audio.Voiceovers;
using Roded.Flow;
using Roded.Timing;
using ZARQ.Characters;
using ZARQ.Flow;
using ZARQ.Ftux;
using ZARQ.Services;

namespace ZARQ.GameScene;

/// <summary>
/// Keeps new screens away from a player who is in the middle of a gift, a lesson, a joke or a spoken line. They wait for
/// the next quiet moment, and are dropped if there is none for a while.
/// </summary>
public static class QuietMoments
{
    /// <summary>A moment is quiet after this many seconds without a touch or anything that a touch has begun.</summary>
    private const float QuietSeconds = 3;

    private const float LongestWait = 60;

    private static AutoTimer s_timer;
    private static string s_location = "";
    private static string s_view;
    private static float s_waited;

    /// <summary>The game hasn't begun, or the player looks at the map or stands in the town and does nothing.</summary>
    public static bool IsQuiet => Lessons.AreOver && VoiceoverManager.Existing is not { IsPlaying: true } && FlowManager.Existing?.CurrentView switch
    {
        null => true,
        ITownView town => town.IsIdle && IfAlive(Locator.Get<CharacterService>().CurrentCharacter)?.CurrentStateID == eCharacterStateID.IDLE,
        { Key: FlowConstants.FlowScenes.WORLD_MAP } => true,
        _ => Locator.Get<CharacterService>() is null,
    };

    /// <summary>The latest takes the place of one that still waits.</summary>
    public static void ShowAdvertisement(string location)
    {
        (s_location, s_view) = (location, FlowManager.Existing?.CurrentView?.Key);
        if (s_timer is null)
        {
            s_timer = new AutoTimer(QuietSeconds) { IsHandlingPauseManager = true };
            s_timer.Updated += Watch;
            s_timer.Completed += Show;
        }
        if (!s_timer.IsStarted)
        {
            s_waited = 0;
            s_timer.Start();
        }
    }

    private static void Watch(ITimer timer)
    {
        s_waited += Clock.Delta;
        if (s_waited > LongestWait)
        {
            timer.Stop();
        }
        // On another screen, or while somebody touches the picture, the waiting begins anew.
        else if (!IsQuiet || FlowManager.Existing?.CurrentView?.Key != s_view || Input.Touches.Count > 0)
        {
            timer.Start();
        }
    }

    private static void Show(ITimer timer) => AdvertisementHelper.ShowAdvertisement(s_location, reward: 0, locationPrefix: "", ignoreTimers: false);

    [StartHook(StartMoment.BeforeFirstScene)]
    private static void Forget()
    {
        s_timer?.Dispose();
        s_timer = null;
    }
}
