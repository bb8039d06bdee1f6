/*
 * Hands one record about a cutscene to the handlers, who tell beginning from end by its State.
 */
namespace ZARQ.Utilities;

/// <summary>A scene to watch begins or ends.</summary>
public sealed class CutsceneGameEvent : BaseGameEvent
{
    public enum eCutsceneState
    {
        NONE = 0,
        BEGIN = 1,
        END = 2,
    }

    public sealed record CutsceneData(eCutsceneState State, string TelemetryName, bool IsSkipped, string Detail);

    public CutsceneData Data { get; private init; }

    /// <summary>
    /// The record is passed on unchecked, so a null reaches the handlers as null.
    /// </summary>
    public static void SendEvent(CutsceneData data) => GameEventDispatcher.DispatchEvent(new CutsceneGameEvent { Data = data });
}
