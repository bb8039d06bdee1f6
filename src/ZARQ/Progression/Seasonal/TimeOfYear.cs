namespace ZARQ.Seasonal;

/// <summary>What nature does, whether or not a season is celebrated (see <see cref="SeasonalID"/>).</summary>
public enum TimeOfYear
{
    Spring,
    Summer,
    Autumn,
    Winter,
}
