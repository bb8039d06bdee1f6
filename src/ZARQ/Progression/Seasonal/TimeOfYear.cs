namespace ZARQ.Seasonal;

/// <summary>The time of the year in nature, whether or not a season is celebrated (see <see cref="SeasonalID"/>).</summary>
public enum TimeOfYear
{
    Spring,
    Summer,
    Autumn,
    Winter,
}
