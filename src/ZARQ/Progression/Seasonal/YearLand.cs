using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.Seasonal;

/// <summary>Lets the ground of a world, what grows on it and the light follow the time of the year. Its areas do so by <see cref="YearRound"/>.</summary>
public sealed class YearLand : SceneComponent
{
    [Authored]
    private YearLook _looks;

    [Authored]
    private SunLight _sun;

    protected override void OnCreated()
    {
        if (IfAlive(_looks)?.Now is { } look)
        {
            look.Dress(SceneObject);
            look.Light?.Shine(_sun);
        }
    }
}
