using Engine.Objects;

namespace Roded.Initialization;

public interface IInvocable
{
    void Invoke();
}

/// <summary>An action for the moment when the game has started, such as showing its first screen.</summary>
public abstract class ScriptableAction : DataAsset, IInvocable
{
    public abstract void Invoke();
}
