/*
 * Gathers the player's choice while the tray is in use and reports it when the tray closes.
 * OnTrayUsed stores the chosen pup, and an event with a closing time leads on to TriggerTelemetry,
 * which compares that choice with NONE to tell a swap from a plain exit. After each report
 * ResetData clears the choice and the launch flag, so that neither leaks into the next one.
 */
using ZARQ.Characters;
using ZARQ.Ftux;
using ZARQ.Services;
using ZARQ.UI;
using ZARQ.Worlds;

namespace ZARQ.Telemetry;

/// <summary>Reports the player's choice each time the tray with the pups closes.</summary>
public sealed class CharacterTrayTelemetryTracker : TelemetryTracker
{
    private const string StartSession = "start_session";

    private bool m_IsAppLaunchTray;
    /// <summary>
    /// NONE means that nothing was chosen since the last report.
    /// </summary>
    private CharacterName m_SelectedCharacter;

    public bool IsAppLaunchTray { get => m_IsAppLaunchTray; set => m_IsAppLaunchTray = value; }

    /// <summary>The pup that was tapped in the tray.</summary>
    public CharacterName SelectedCharacter { get => m_SelectedCharacter; set => m_SelectedCharacter = value; }

    public override void Initialize()
    {
        base.Initialize();
        Hear<CharacterTrayGameEvent>(OnTrayUsed);
    }

    /// <param name="duration">Whole seconds that the tray was open.</param>
    public void TriggerTelemetry(int duration)
    {
        var (location, world) = Locator.Get<SandboxAreaService>() is { } areas ? (areas.CurrentLocation, areas.CurrentWorldType) : (Location.None, World.NONE);
        // The launch of the app comes first, even during the lessons; "world" needs both the flag
        // to be off and the lessons to be over, and only then is the location given as the detail.
        var entryPoint = m_IsAppLaunchTray ? StartSession : Lessons.AreOver ? "world" : "ftux";
        var pup = Locator.Get<CharacterService>()?.CurrentCharacter?.CharacterName ?? CharacterName.NONE;
        var isSwap = m_SelectedCharacter != CharacterName.NONE;
        global::Telemetry.ClosePupTray(
            entry_point: entryPoint,
            entry_point_detail: entryPoint == "world" ? location.ToString() : entryPoint,
            entry_point_hero: m_IsAppLaunchTray ? StartSession : pup.ToString(),
            duration: Text(duration),
            exit_reason: isSwap ? "hero_swap" : "exit",
            exit_reason_detail: isSwap ? m_SelectedCharacter + "_swap" : "exit",
            world: world);
        ResetData();
    }

    public void ResetData() => (m_SelectedCharacter, m_IsAppLaunchTray) = (CharacterName.NONE, false);

    private void OnTrayUsed(CharacterTrayGameEvent tray)
    {
        // Choice and closing may come in separate events: one that chooses X, then one without a
        // choice that closes after 7, are reported as duration "7" and "X_swap".
        SelectedCharacter = tray.Chosen ?? SelectedCharacter;
        if (tray.ClosedAfter is { } duration)
        {
            TriggerTelemetry(duration);
        }
    }
}
