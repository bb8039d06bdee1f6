using Engine.Objects;

namespace Roded;

public enum CameraLayer
{
    Main = 0,
    GUI = 1,
}

/// <summary>Lets a canvas be seen by the game's or by the interface's camera.</summary>
public class CanvasCameraGetter : SceneComponent
{
}
