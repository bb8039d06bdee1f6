using System.Collections.Generic;
using Engine.Objects;
using Roded.Advertising.Configurations;
using Roded.Advertising.Services;
using Roded.Configurations;
using Roded.Initialization;

namespace Play.Advertising;

public sealed class CardServiceInitializer : ModuleInitializer
{
    protected override void InitializeModule()
    {
        AdWrapper.RegisterService<CardService>("CARDS");
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => AdWrapper.IsInitialized<CardService>();
}

public sealed class CardService : AdWrapper
{
    internal static HashSet<string> Loaded { get; } = [];

    public override bool IsAdsSDK() => false;

    public override void Initialize()
    {
        if (!Initialized)
        {
            base.Initialize();
            SetInitComplete();
        }
    }

    protected override void CreateInstance() => GetHandlerInstance<CardHandler>();

    protected override DynamicConfiguration GetWrapperConfiguration() => DataAsset.Create<CardConfiguration>();

    protected override bool? IsVideoAdLoaded(AdConfig.AdEntry entry) => Loaded.Contains(entry.Location);
}

public sealed class CardConfiguration : AdWrapperConfiguration
{
    public override string Key => "Cards";
}
