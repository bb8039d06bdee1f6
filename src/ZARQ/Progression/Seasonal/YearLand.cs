using Engine.Drawing;
using Engine.Objects;

namespace ZARQ.Seasonal;

/// <summary>
/// Changes the ground, the plants and the light of a world with the time of the year. <see cref="YearRound"/> does so for
/// its areas.
/// </summary>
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
