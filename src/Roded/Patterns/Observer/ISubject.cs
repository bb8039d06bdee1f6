namespace Roded.Patterns.Observer;

/// <summary>Tells its observers what happens to it: a screen that opened, a tap on something.</summary>
public interface ISubject
{
    void RegisterObserver(IObserver observer);

    void NotifyObservers(object argument);

    void UnregisterObserver(IObserver observer);
}

/// <summary>What a subject hands out when it has several things to say: which one, and what goes with it.</summary>
public readonly struct Notification(string key, object[] args)
{
    public string Key { get; } = key;

    public object[] Args { get; } = args;
}
