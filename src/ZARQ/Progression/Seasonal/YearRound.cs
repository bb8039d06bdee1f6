using System.Collections.Generic;
using System.Threading.Tasks;
using Engine.Objects;
using ZARQ.Services;

namespace ZARQ.Seasonal;

/// <summary>Dresses the houses and trees of an area for the time of the year, while the area loads.</summary>
public sealed class YearRound : GrowingComponent
{
    [Authored]
    private YearLook _looks;

    [Authored]
    private List<SceneObject> _places = [];

    /// <summary>While this season is celebrated here, that decides alone (see <see cref="SeasonalChangeController"/>).</summary>
    [Authored]
    private SeasonalID _waitsFor;

    protected override IEnumerable<Task> Grow()
    {
        if (IfAlive(_looks)?.Now is not { } look || (_waitsFor != SeasonalID.NONE && Locator.Get<SeasonalService>()?.IsSeasonalActive(_waitsFor) == true))
        {
            yield break;
        }
        foreach (var place in _places.FindAll(static place => Alive(place)))
        {
            look.Dress(place);
            yield return null;
            foreach (var _ in look.Decorate(place))
            {
                yield return null;
            }
        }
    }
}
