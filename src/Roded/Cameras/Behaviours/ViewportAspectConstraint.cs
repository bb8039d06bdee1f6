using Engine.Objects;

namespace Roded.Cameras.Behaviours;

/// <summary>Keeps a camera to the part of the screen where the game is.</summary>
public class ViewportAspectConstraint : SceneComponent
{
}
