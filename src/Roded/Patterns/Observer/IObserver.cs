namespace Roded.Patterns.Observer;

/// <summary>Hears from the subjects it registered with.</summary>
public interface IObserver
{
    void OnNotify(ISubject subject, object argument);
}
