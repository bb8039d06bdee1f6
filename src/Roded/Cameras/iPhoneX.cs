using Engine.Objects;

namespace Roded.Cameras;

/// <summary>Marks what is made for screens with a notch.</summary>
public sealed class iPhoneX : SceneComponent;
