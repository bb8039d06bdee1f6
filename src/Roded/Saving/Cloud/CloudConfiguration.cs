using Roded.Configurations;
using Roded.Configurations.Filtering;
using Roded.Debugging;
using Roded.Extensions;
using Roded.Json;

namespace Roded.Saving.Cloud;

/// <summary>"CloudSaving": whether saved values go to the account server, and its address. The built-in configuration has none.</summary>
public sealed class CloudConfiguration : FilterableConfiguration
{
    public override string Key => "CloudSaving";

    public override bool IsCacheEnabled => false;

    public string AccountTable { get; private set; } = "RodedAccountIDs";

    /// <summary>How many changes are sent at once.</summary>
    public int BatchLimit { get; private set; } = 5;

    /// <summary>Fewer go up after so many seconds.</summary>
    public float BatchTime { get; private set; } = 30;

    public bool DebugLogging { get; private set; }

    /// <summary>The server knows new players too.</summary>
    public bool DistributeNewIDs { get; private set; }

    public bool Enabled { get; private set; }

    public string TargetUrl => BuildInfo.IsDevelopmentBuild ? StagingUrl : Url;

    private string StagingUrl { get; set; } = "";

    private string Url { get; set; } = "";

    protected override void LoadFromJsonFile(JsonFile file)
    {
        var root = file.Values;
        AccountTable = root.GetValue(nameof(AccountTable), "RodedAccountIDs");
        BatchLimit = root.GetValue(nameof(BatchLimit), 5).Within(1, 1000, nameof(BatchLimit));
        BatchTime = root.GetValue(nameof(BatchTime), 30f).Within(0, 3600, nameof(BatchTime));
        DebugLogging = root.GetValue(nameof(DebugLogging), false);
        DistributeNewIDs = root.GetValue(nameof(DistributeNewIDs), false);
        Enabled = root.GetValue(nameof(Enabled), false);
        StagingUrl = root.GetValue(nameof(StagingUrl), "");
        Url = root.GetValue(nameof(Url), "");
    }
}
