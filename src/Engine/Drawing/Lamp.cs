using Engine.Numbers;

namespace Engine.Drawing;

public enum LampType
{
    Spot,
    Directional,
    Point,
    Area,
}

/// <summary>A light as a place feels it (<see cref="SphericalHarmonicsL2"/>); in the picture there is only the sun.</summary>
public sealed record Lamp(LampType Type, Vector3 Position, Vector3 Forward, Color Color, float Intensity = 1, float Range = 10);
