using System.Collections.Generic;
using Newtonsoft.Json;
using Roded.Saving;

namespace Roded.Workshop;

/// <summary>Where the time of a frame goes, and which figures stay over the game when the window is closed.</summary>
public sealed class StatisticsTab : ContentTab
{
    public const string StatisticsTabSaveKey = "StatisticsSaveTabData";

    public override string ContentName => "Statistics";

    /// <summary>What was chosen is there again after a start.</summary>
    public bool IsEnabledOnLaunch { get; private set; }

    public override void Load()
    {
        base.Load();
        IsEnabledOnLaunch = GetPrewarmState();
        if (IsEnabledOnLaunch && SaveManager.Existing?.Load(StatisticsTabSaveKey, "") is { Length: > 0 } text)
        {
            Statistics.UpdateProfilerList(JsonConvert.DeserializeObject<string[]>(text) ?? []);
            Statistics.SetupVisualOverlay();
        }
    }

    public void SetLaunchValues(IEnumerable<string> ids)
    {
        UpdatePrewarmState(true);
        SaveManager.Existing?.Save(StatisticsTabSaveKey, JsonConvert.SerializeObject(ids), allowICloud: true);
        IsEnabledOnLaunch = true;
    }

    public void ClearLaunchValues()
    {
        UpdatePrewarmState(false);
        SaveManager.Existing?.Remove(StatisticsTabSaveKey);
        IsEnabledOnLaunch = false;
    }

    protected override IContentElement CreateContent() => new StatisticsTabLayout();

    protected override void ContentInstantiated(IContentElement content)
    {
        base.ContentInstantiated(content);
        ((StatisticsTabLayout)content).SetStatisticsTabReference(this);
    }
}
