using Engine.Objects;

namespace Roded.Events;

/// <summary>Raises the event that content gave it.</summary>
public abstract class ScriptableEventInvoker<T> : SceneComponent
{
    [Authored]
    private ScriptableEvent<T> _event;

    public void Invoke(T value)
    {
        if (Alive(_event))
        {
            _event.Invoke(value);
        }
    }
}
