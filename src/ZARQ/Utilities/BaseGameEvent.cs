namespace ZARQ.Utilities;

public interface IGameEvent
{
    string Key { get; set; }
}

/// <summary>Something that happened in the game. Each sending makes a new one, which never changes: handlers may keep it.</summary>
public abstract class BaseGameEvent : IGameEvent
{
    public virtual string Key { get; set; } = "";
}
