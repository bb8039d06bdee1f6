namespace Roded.Patterns.Observer;

/// <summary>Notifies observers of events, such as a screen that has opened or a tap.</summary>
public interface ISubject
{
    void RegisterObserver(IObserver observer);

    void NotifyObservers(object argument);

    void UnregisterObserver(IObserver observer);
}

/// <summary>The argument of a subject that has several kinds of notifications: which kind it is, and its values.</summary>
public readonly struct Notification(string key, object[] args)
{
    public string Key { get; } = key;

    public object[] Args { get; } = args;
}
