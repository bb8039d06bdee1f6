using Engine.Objects;
using Roded.Initialization;

namespace Roded.RodedNetwork.Drawer;

/// <summary>Puts the drawer there, and into it what the catalogue names.</summary>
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
