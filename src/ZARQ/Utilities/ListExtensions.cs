using System.Collections.Generic;
using Roded.Extensions;

namespace ZARQ.Utilities;

/// <summary>Draws from lists and arrays.</summary>
public static class ListExtensions
{
    public static T GetRandomValue<T>(this IList<T> self, T defaultValue) => self.Count > 0 ? self.GetRandom() : defaultValue;
}
