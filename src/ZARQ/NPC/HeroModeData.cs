using Engine.Objects;
using Roded.Configurations.Filtering;
using Roded.Json;

namespace ZARQ.NPC;

/// <summary>How often Kestan calls the squad, in seconds.</summary>
public sealed class HeroModeData : FilterableConfiguration
{
    public override string Key => nameof(HeroModeData);

    /// <summary>Until the first call of a run has been answered.</summary>
    [Authored]
    public float FirstTimeCallTimerDuration { get; private set; } = 180;

    [Authored]
    public float CallTimerDuration { get; private set; } = 480;

    /// <summary>Until he tries again while the pup is at something.</summary>
    [Authored]
    public float CallDelay { get; private set; } = 5;

    /// <summary>How often the waiting buttons of missions wiggle.</summary>
    [Authored]
    public float DockedHintFrequency { get; private set; } = 30;

    protected override void LoadFromJsonFile(JsonFile file)
    {
        if (!Alive(file))
        {
            return;
        }
        FirstTimeCallTimerDuration = file.GetFloatValue(nameof(FirstTimeCallTimerDuration), FirstTimeCallTimerDuration);
        CallTimerDuration = file.GetFloatValue(nameof(CallTimerDuration), CallTimerDuration);
        CallDelay = file.GetFloatValue(nameof(CallDelay), CallDelay);
        DockedHintFrequency = file.GetFloatValue(nameof(DockedHintFrequency), DockedHintFrequency);
    }
}
