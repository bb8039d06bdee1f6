using Engine.Objects;

namespace ZARQ.WorldObjects;

/// <summary>A treat that can be eaten close up.</summary>
public class TRTreatVisual : SceneComponent;
