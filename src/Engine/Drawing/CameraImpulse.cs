using Engine.Numbers;
using Engine.Objects;

namespace Engine.Drawing;

/// <summary>How a shake feels.</summary>
public sealed class ImpulseDefinition
{
    /// <summary>How far it goes to each side, in metres.</summary>
    public Vector3 Strength = new(0.1f, 0.2f, 0);

    /// <summary>Seconds.</summary>
    public float Duration = 0.4f;

    /// <summary>Back and forth in a second.</summary>
    public float Frequency = 14;

    /// <summary>Cameras further away feel nothing.</summary>
    public float Radius = 30;
}

/// <summary>Shakes the cameras around it when asked.</summary>
public sealed class CameraImpulse : SceneComponent
{
    [Authored]
    public ImpulseDefinition Definition { get; set; } = new();

    public void Generate(float force = 1)
        => CameraBrain.AddShake(Definition.Strength * force, Definition.Duration, Definition.Frequency, Transform.Position, Definition.Radius);
}
