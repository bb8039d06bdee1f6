using Engine.Assets;
using Engine.Objects;
using ZARQ.Assets;
using ZARQ.Progression;
using ZARQ.Services;

namespace ZARQ.Characters;

/// <summary>Selects the player's opponent.</summary>
public sealed class AIMotoAddressableSelector : AddressableSelector
{
    /// <summary>Always this one, to try things out.</summary>
    [Authored]
    private AssetReference _debugAsset = new();

    public override bool IsDynamicAddress => false;

    public override AssetReference GetAssetReference()
        => _debugAsset is { IsKeyValid: true } ? _debugAsset : Locator.Get<TrophyProgressionService>()?.GetOpponentVehicleReference();
}
