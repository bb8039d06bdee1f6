using System;

namespace ZARQ.Seasonal;

/// <summary>A season that may be on.</summary>
public sealed class Seasonal(SeasonalEntry entry)
{
    public SeasonalID ID => entry.ID;

    public DateTime StartDate => entry.StartDate;

    public DateTime EndDate => entry.EndDate;

    public bool IsActive => entry.IsActive;

    public bool IgnoreTime => entry.IgnoreTime;

    public SeasonalID NextEventID => entry.NextEventID;

    /// <summary>One that nobody has to plan: no season at all is one as well.</summary>
    public static Seasonal Of(SeasonalID id) => new(new SeasonalEntry { ID = id });

    public bool IsOn(DateTime now) => IsActive && (IgnoreTime || (StartDate < now && now < EndDate));
}
