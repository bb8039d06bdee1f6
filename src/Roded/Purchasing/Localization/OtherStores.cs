namespace Roded.Purchasing.Localization;

/// <summary>For a store that tells the currency of its products, but not the player's country.</summary>
public sealed class AmazonLocalizationInterop : AndroidLocalizationInterop
{
    public override string GetCountryCode() => StoreLocalization.UnknownCountryCode;
}

/// <inheritdoc cref="AmazonLocalizationInterop"/>
public sealed class iOSLocalizationInterop : LocalizationInterop
{
    public override void Initialize()
    {
    }

    public override string GetCountryCode() => "";
}

/// <summary>For tests and tools: a Canadian account, whatever the system says.</summary>
public sealed class EditorLocalizationInterop : LocalizationInterop
{
    public override void Initialize()
    {
    }

    public override string GetCountryCode() => "CA";

    public override string GetCurrencyCode() => "CAD";
}
