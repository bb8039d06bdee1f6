using Engine.Objects;

namespace Roded.Debugging;

/// <summary>Marks where older scenes kept their frame-rate readout; <see cref="ShowFPS"/> does the work.</summary>
public sealed class FPSDisplay : SceneComponent;
