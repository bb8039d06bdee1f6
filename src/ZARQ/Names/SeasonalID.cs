using Newtonsoft.Json;
using ZARQ.Utilities;

namespace ZARQ.Seasonal;

/// <summary>The seasons that the town can dress up for. GENERIC fits any of them.</summary>
[JsonConverter(typeof(SafeStringEnumConverter<SeasonalID>))]
public enum SeasonalID
{
    NONE = 0,
    GENERIC = 1,
    HALLOWEEN = 2,
    WINTER = 3,
    EASTER = 4,
    VALENTINE = 5,
}
