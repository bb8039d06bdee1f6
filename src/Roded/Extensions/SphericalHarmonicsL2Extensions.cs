using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;

namespace Roded.Extensions;

/// <summary>Adds lamps to the light that is felt at a place.</summary>
public static class SphericalHarmonicsL2Extensions
{
    public static SphericalHarmonicsL2 WithLight(this SphericalHarmonicsL2 self, Lamp light, Vector3 probePosition)
    {
        ArgumentNullException.ThrowIfNull(light);
        switch (light.Type)
        {
            case LampType.Point:
                var way = light.Position - probePosition;
                self.AddDirectionalLight(way.Normalized, light.Color, light.Intensity * CalculateQuadraticAttenuation(light, way));
                return self;
            case LampType.Directional:
                self.AddDirectionalLight(-light.Forward, light.Color, light.Intensity);
                return self;
            default:
                throw new NotSupportedException(light.Type.ToString());
        }
    }

    public static SphericalHarmonicsL2 WithLights(this SphericalHarmonicsL2 self, IReadOnlyList<Lamp> lights, Vector3 probePosition)
    {
        ArgumentNullException.ThrowIfNull(lights);
        foreach (var light in lights)
        {
            self = light is null ? self : self.WithLight(light, probePosition);
        }
        return self;
    }

    /// <summary>How much of a lamp arrives over a distance: all of it at the lamp, a twenty-sixth at the end of its range.</summary>
    public static float CalculateQuadraticAttenuation(Lamp light, Vector3 direction)
        => 1 / (1 + 25 * direction.LengthSquared / (light.Range * light.Range));
}
