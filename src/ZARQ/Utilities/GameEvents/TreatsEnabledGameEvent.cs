namespace ZARQ.Utilities;

/// <summary>Treats may appear, or may not.</summary>
public sealed class TreatsEnabledGameEvent : BaseGameEvent
{
    private TreatsEnabledGameEvent()
    {
    }

    public bool TreatsEnabled { get; private init; }

    public static void SendEvent(bool treatsEnabled)
        => GameEventDispatcher.DispatchEvent(new TreatsEnabledGameEvent { TreatsEnabled = treatsEnabled });
}
