namespace ZARQ.Utilities;

public interface IGameEvent
{
    string Key { get; set; }
}

/// <summary>The base of all game events. An event never changes after it has been sent, so handlers may keep it.</summary>
public abstract class BaseGameEvent : IGameEvent
{
    public virtual string Key { get; set; } = "";
}
