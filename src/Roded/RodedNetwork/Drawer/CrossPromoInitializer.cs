using Engine.Objects;
using Roded.Initialization;

namespace Roded.RodedNetwork.Drawer;

/// <summary>Makes the drawer, and fills it with the games of the catalogue.</summary>
public sealed class CrossPromoInitializer : ModuleInitializer
{
    [Authored, Needed]
    private CrossPromoController _crossPromoController;

    protected override void InitializeModule()
    {
        CrossPromoDrawer.Instance?.Load(_crossPromoController);
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => !CrossPromoDrawer.IsInstanceNull;
}
