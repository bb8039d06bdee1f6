using System;
using System.Collections.Generic;
using Newtonsoft.Json;
using Roded.Configurations.Filtering;
using Roded.Json;

namespace ZARQ.Seasonal;

/// <summary>When each season comes and goes.</summary>
public sealed class SeasonalConfiguration : FilterableConfiguration
{
    public override string Key => "SeasonalConfig";

    public SeasonalEntryList Data { get; private set; } = new();

    protected override void LoadFromJsonFile(JsonFile file)
    {
        if (Alive(file))
        {
            Data = JsonConvert.DeserializeObject<SeasonalEntryList>(JsonConvert.SerializeObject(file.Values));
        }
    }
}

public sealed class SeasonalEntryList
{
    public List<SeasonalEntry> Entries { get; set; } = [];
}

/// <summary>One season of one year. It lies between the two dates, as the player's calendar has them.</summary>
public sealed class SeasonalEntry
{
    public SeasonalID ID { get; set; }

    /// <summary>Which one comes after it.</summary>
    public SeasonalID NextEventID { get; set; }

    public DateTime StartDate { get; set; }

    public DateTime EndDate { get; set; }

    /// <summary>A season that is not active never comes.</summary>
    public bool IsActive { get; set; }

    /// <summary>The season lasts all year, whatever its dates are.</summary>
    public bool IgnoreTime { get; set; }
}
