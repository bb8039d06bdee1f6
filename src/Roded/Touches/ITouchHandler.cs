using Engine.Objects;

namespace Roded.Touches;

/// <summary>Answers the fingers that a <see cref="TouchHandler"/> is offered.</summary>
public interface ITouchHandler
{
    /// <summary>Returns true to claim the finger: then it gets all its movements until it is lifted.</summary>
    bool FingerBegin(TouchEvent touch);

    void FingerCancel(TouchEvent touch);

    void FingerEnd(TouchEvent touch);

    void FingerMove(TouchEvent touch);

    /// <summary>The object that must lie under the finger.</summary>
    SceneObject Owner { get; }
}
