using Engine.Objects;

namespace Engine.Screen;

/// <summary>Fades everything below it and decides whether it can be touched.</summary>
public sealed class CanvasGroup : SceneComponent
{
    [Authored]
    public float Alpha { get; set; } = 1;

    [Authored]
    public bool IsInteractable { get; set; } = true;

    [Authored]
    public bool BlocksTouches { get; set; } = true;
}
