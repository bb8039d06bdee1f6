using Engine.Objects;

namespace Roded.Patterns.Observer;

/// <summary>A component that others can observe.</summary>
public class Subject : SceneComponent, ISubject
{
    private BaseSubject _baseSubject;

    protected BaseSubject BaseSubject => _baseSubject ??= new BaseSubject(this);

    public virtual void RegisterObserver(IObserver observer) => BaseSubject.RegisterObserver(observer);

    public virtual void UnregisterObserver(IObserver observer) => BaseSubject.UnregisterObserver(observer);

    protected override void OnDestroyed() => _baseSubject = null;

    public virtual void NotifyObservers(object argument) => BaseSubject.NotifyObservers(argument);
}
