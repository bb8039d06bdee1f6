using Engine.Objects;

namespace Roded.Advertising.Debugging;

/// <summary>Marks a button that is meant for the console.</summary>
public sealed class ToggleAdvertisementConsoleButton : SceneComponent;
