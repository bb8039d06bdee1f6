using System;

namespace ZARQ.Utilities;

public interface IGameEvent
{
    string Key { get; set; }
}

/// <summary>Something that happened in the game. Each class keeps its instances and fills them anew for each sending.</summary>
public abstract class BaseGameEvent : IGameEvent, IDisposable
{
    public virtual string Key { get; set; } = "";

    /// <summary>Empties the event, so that it can be sent again.</summary>
    public virtual void Dispose() => Key = "";
}
