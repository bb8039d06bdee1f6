using System;
using System.Collections.Generic;
using Engine.Objects;
using Roded.Extensions;
using Roded.Flow;
using Roded.UI.Styles;

namespace Roded.AgeGates;

public enum AgeGateChallengeType
{
    Default = 0,
    Age = 1,
    BirthYear = 2,
    Multiplication = 3,
    Sequence = 4,
    Shape = 5,
    CustomMixedAudienceGate = 6,
    ShapeImage = 7,
    AccessCode = 8,
    ExitGate = 9,
    ExitShapeImage = 10,
    YearDropdownGate = 11,
}

/// <summary>How a gate ended.</summary>
public enum AgeGateChallengeResult
{
    Cancelled = 0,
    Failed = 1,
    Success = 2,
}

/// <summary>Whether an answer was right, and what follows.</summary>
public enum AgeGateChallengeResponse
{
    None = 0,

    /// <summary>Wrong, and it was the last try.</summary>
    Fail = 1,
    Success = 2,
    Retry = 3,
}

/// <summary>
/// Asks for a grown-up before something that no child should reach alone: a page outside the game, the settings. Once the gate
/// has closed, exactly one of <see cref="Succeeded"/>, <see cref="Failed"/> and <see cref="Cancelled"/> comes, then <see cref="Closed"/>.
/// </summary>
public sealed class AgeGateBuilder
{
    public event Action Cancelled;
    public event Action<AgeGateChallengeResult> Closed;
    public event Action Failed;
    public event Action Opened;
    public event Action Succeeded;

    public IAgeGateChallengeObserver ChallengeObserver { get; set; }

    /// <summary>Reach the gate beside what is said here, and win.</summary>
    public Dictionary<string, object> FlowParameters { get; } = [];

    /// <summary>Parameters for the challenge only. They reach it even if they are added after the gate was shown.</summary>
    public Dictionary<string, object> ChallengeParameters { get; } = [];

    public AgeGateChallengeType ChallengeType { get; set; }

    public ZUIStyleResource Style { get; set; }

    public bool SaveBirthYear { get; set; }

    public bool ShowChallengeMessage { get; set; } = true;

    public bool ShowTitle { get; set; } = true;

    public bool ShowCloseButton { get; set; } = true;

    public bool ShowResultMessage { get; set; } = true;

    /// <summary>The note that what comes next lies outside the game.</summary>
    public bool ShowLeavingAgeGate { get; set; } = true;

    public bool FullScreenCloseButtonEnabled { get; set; } = true;

    /// <summary>0 leaves it to the challenge.</summary>
    public int MaxAttempts { get; set; } = 2;

    public string FlowAction { get; set; } = "GO_TO_AGE_GATE";

    public string NoteMessage { get; set; } = "AGEGATE_LEAVING_APP";

    /// <summary>Asks this way even where the configuration names another.</summary>
    public bool ForceBuilderChallengeType { get; set; }

    /// <summary>The key of a text that stands where the challenge's title would.</summary>
    public string TitleMessage { get; set; } = "";

    public Dictionary<string, object> CreateFlowParameters()
    {
        Action<AgeGateChallengeResult> closed = OnClosed;
        var parameters = new AgeGateParameters(null)
        {
            Style = Style,
            Closed = closed + Closed,
            Opened = () => Opened?.Invoke(),
            MaxAttempts = MaxAttempts,
            SaveBirthYear = SaveBirthYear,
            ShowChallengeMessage = ShowChallengeMessage,
            ShowTitle = ShowTitle,
            ShowCloseButton = ShowCloseButton,
            ShowResultMessage = ShowResultMessage,
            ShowLeavingNote = ShowLeavingAgeGate,
            FullScreenCloseButton = FullScreenCloseButtonEnabled,
            ChallengeParameters = ChallengeParameters,
            NoteMessage = NoteMessage,
            ForceBuilderChallengeType = ForceBuilderChallengeType,
            TitleMessage = TitleMessage,
            ChallengeObserver = ChallengeObserver,
        };
        if (ChallengeType != AgeGateChallengeType.Default)
        {
            parameters.ChallengeType = ChallengeType;
        }
        parameters.Table.AddRange(FlowParameters, overwrite: true);
        return parameters.Table;
    }

    public void ShowAgeGate() => ShowAgeGate(CreateFlowParameters());

    public void ShowAgeGate(Dictionary<string, object> parameters)
    {
        if (!string.IsNullOrEmpty(FlowAction))
        {
            FlowManager.Instance.TriggerAction(FlowAction, parameters);
        }
    }

    private void OnClosed(AgeGateChallengeResult result)
    {
        switch (result)
        {
            case AgeGateChallengeResult.Success:
                Guard.Raise(Succeeded);
                break;
            case AgeGateChallengeResult.Failed:
                Guard.Raise(Failed);
                break;
            case AgeGateChallengeResult.Cancelled:
                Guard.Raise(Cancelled);
                break;
        }
    }
}
