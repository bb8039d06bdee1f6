using System;
using Roded.Advertising.Configurations;

namespace Roded.Advertising.Utilities;

public static class AdExtensions
{
    public static double TruncateDouble(double value) => Math.Truncate(value);

    /// <summary>A name that nobody knows is none: such an entry is passed over like one that fails.</summary>
    public static AdConfig.AdType AdType(this AdConfig.AdEntry entry) => Enum.TryParse<AdConfig.AdType>(entry.Type, out var type) ? type : AdConfig.AdType.None;
}
