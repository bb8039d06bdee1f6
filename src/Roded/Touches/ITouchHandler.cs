using Engine.Objects;

namespace Roded.Touches;

/// <summary>Answers the fingers that a <see cref="TouchHandler"/> is offered.</summary>
public interface ITouchHandler
{
    /// <summary>True claims the finger: all that it does until it is lifted comes here.</summary>
    bool FingerBegin(TouchEvent touch);

    void FingerCancel(TouchEvent touch);

    void FingerEnd(TouchEvent touch);

    void FingerMove(TouchEvent touch);

    /// <summary>What must lie under the finger.</summary>
    SceneObject Owner { get; }
}
