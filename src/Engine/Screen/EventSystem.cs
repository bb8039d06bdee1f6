using Engine.Objects;

namespace Engine.Screen;

/// <summary>Leads touches and keys to the controls of all canvases. Of several only the first enabled one works.</summary>
public class EventSystem : SceneComponent
{
    public static EventSystem? Current { get; private set; }

    /// <summary>What the keyboard speaks to.</summary>
    public SceneObject? Selected { get; set; }

    /// <summary>How many pixels a finger moves before it drags.</summary>
    [Authored]
    public int DragThreshold { get; set; } = 10;
}
