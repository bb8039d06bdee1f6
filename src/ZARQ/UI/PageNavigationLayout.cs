using Engine.Objects;
using Roded.UI.Navigation;

namespace ZARQ.UI;

/// <summary>Links all controls of a page for the arrow keys.</summary>
public sealed class PageNavigationLayout : NavigationLayout
{
    [Authored]
    private NavigationGroup _group;

    public override void UpdateNavigationLinks()
    {
        if (Alive(_group))
        {
            _group.UpdateNavigationLinks();
        }
    }
}
