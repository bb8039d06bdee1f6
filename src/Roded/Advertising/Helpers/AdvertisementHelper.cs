using System;

namespace Roded.Advertising.Helpers;

/// <summary>Shows advertisements, where the game has any and its rule allows them.</summary>
public static class AdvertisementHelper
{
    public static Func<bool> CanShowAdvertisements { get; set; } = static () => true;
}
