using Engine.Device;

namespace Engine.Screen.Controls;

/// <summary>Lets keys that are held down count again and again.</summary>
internal sealed class KeyRepeat(float interval)
{
    private const float FirstInterval = 0.45f;

    private double _next;

    /// <summary>Whether a key counts in this frame: when it goes down, and in turns while it stays there.</summary>
    public bool Counts(Key key)
    {
        var isFirst = Input.WasPressed(key);
        if (!isFirst && (!Input.IsDown(key) || Clock.RealTime < _next))
        {
            return false;
        }
        _next = Clock.RealTime + (isFirst ? FirstInterval : interval);
        return true;
    }
}
