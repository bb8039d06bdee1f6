namespace Roded.RodedNetwork;

/// <summary>Where the maker's other games lie. There are none yet, so it never comes.</summary>
public static class CrossPromoDrawer
{
    public static bool IsInstanceNull => true;

    /// <summary>It will be there in a moment, and the title page is better shown with it.</summary>
    public static bool IsStarting => false;
}
