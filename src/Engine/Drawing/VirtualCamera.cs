using Engine.Objects;

namespace Engine.Drawing;

/// <summary>A way to look at the scene that the real camera takes over: the highest priority wins, then the newest.</summary>
public sealed class VirtualCamera : SceneComponent
{
    [Authored]
    public int Priority { get; set; }

    [Authored]
    public Transform? Follow { get; set; }

    [Authored]
    public Transform? LookAt { get; set; }

    [Authored]
    public float FieldOfView { get; set; } = 50;

    /// <summary>The real camera looks this way now, or is on its way there.</summary>
    public bool IsLive => false;

    internal static void UpdateAll()
    {
    }
}
