using System.Collections.Generic;

namespace Roded.Analytics;

/// <summary>Hears of every event as it is logged. The parameters are the sender's own: read them, don't keep them.</summary>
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
