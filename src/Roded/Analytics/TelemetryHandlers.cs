using System.Collections.Generic;

namespace Roded.Analytics;

/// <summary>Is told of every event when it is logged. The parameters belong to the sender: read them, but don't keep them.</summary>
public interface IEventHandler
{
    void OnEventLogged(string name, Dictionary<string, string> parameters, bool isWhitelisted);
}

/// <summary>Hears of the event names that earlier runs have collected.</summary>
public interface ISavedEventHandler
{
    void OnEventLoaded(string name, Dictionary<string, string> parameters, bool isWhitelisted);
}

/// <summary>Hears when something that takes time begins and ends.</summary>
public interface ITimedEventHandler
{
    void OnTimedEventStarted(string name, Dictionary<string, string> parameters, bool isWhitelisted);

    void OnTimedEventEnded(string name, Dictionary<string, string> parameters, bool isWhitelisted);
}

/// <summary>Hears of every lasting fact about a player's game.</summary>
public interface IUserPropertyHandler
{
    void OnUserPropertyUpdated(string name, string value);

    void OnUserPropertyUpdated(string name, Dictionary<string, string> parameters);
}
