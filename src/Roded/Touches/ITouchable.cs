namespace Roded.Touches;

/// <summary>Something that follows a finger.</summary>
public interface ITouchable
{
    /// <summary>False refuses the finger.</summary>
    bool OnTouchBegan(TouchEvent touch);

    void OnTouchEnded(TouchEvent touch);

    void OnTouchMoved(TouchEvent touch);
}
