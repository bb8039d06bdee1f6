/*
 * Holds the two server addresses, which start as those of the settings and are replaced when the
 * base class hands a document to LoadFromJsonFile.
 */
using Roded.Configurations.Filtering;
using Roded.Configurations.Initialization;
using Roded.Extensions;
using Roded.Initialization;
using Roded.Json;

namespace Roded.Configurations;

/// <summary>"DataServerClient": the address of the configuration server. The first address comes from the settings, and this document can name another.</summary>
public sealed class DataServerClientConfiguration : FilterableConfiguration
{
    public override string Key => nameof(DataServerClient);

    /// <summary>
    /// With false, Load deletes the stored answer and the base class passes over the file at hand,
    /// so the settings' addresses hold until the request's callback brings a document.
    /// </summary>
    public override bool IsCacheEnabled => false;

    public string ProductionURL { get; private set; } = Defaults.ProductionURL;

    /// <summary>For development builds.</summary>
    public string DevelopmentURL { get; private set; } = Defaults.DevelopmentURL;

    protected override void LoadFromJsonFile(JsonFile file)
    {
        if (ContainsContent(file))
        {
            // A missing member goes back to the settings' address, not to the last one: a document
            // with only ProductionURL resets DevelopmentURL.
            DevelopmentURL = file.Values.GetValue(nameof(DevelopmentURL), Defaults.DevelopmentURL);
            ProductionURL = file.Values.GetValue(nameof(ProductionURL), Defaults.ProductionURL);
        }
    }

    public static class Defaults
    {
        public static string ProductionURL => FrameworkSettings.Find<ConfigurationsSettings>().ProductionUrl;

        public static string DevelopmentURL => FrameworkSettings.Find<ConfigurationsSettings>().DevelopmentUrl;
    }
}
