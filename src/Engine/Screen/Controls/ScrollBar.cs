using Engine.Numbers;
using Engine.Objects;

namespace Engine.Screen.Controls;

/// <summary>Shows which part of a long list is in sight, and moves it.</summary>
public class ScrollBar : Slider
{
    private float _length = 0.2f;

    /// <summary>The share that is in sight, 0 to 1.</summary>
    [Authored]
    public float Length
    {
        get => _length;
        set
        {
            _length = Maths.Clamp01(value);
            ShowValue();
        }
    }

    protected override float HandleLength => _length;
}
