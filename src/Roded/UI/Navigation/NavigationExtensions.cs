namespace Roded.UI.Navigation;

public static class NavigationExtensions
{
    /// <summary>Leads to the same neighbours, but not around the end.</summary>
    public static Engine.Screen.Controls.Navigation Clone(this Engine.Screen.Controls.Navigation self) => self with { WrapsAround = false };
}
