using System;

namespace Roded.AgeGates;

/// <summary>The parts of a gate's screen that can be shown or hidden.</summary>
public interface IAgeGateViewUi
{
    Action CloseButtonAction { get; set; }

    bool FullScreenCloseButtonEnabled { get; set; }

    bool ShowChallengeMessage { get; set; }

    bool ShowCloseButton { get; set; }

    bool ShowLeavingAppDisclaimer { get; set; }

    bool ShowTitle { get; set; }
}

/// <summary>The keys that answer a gate.</summary>
public interface IAgeGateKeypad
{
    /// <summary>Called with the value of a key, and the text that is written on it.</summary>
    Action<string, string> ButtonReleased { get; set; }

    bool EnableOkButton { get; set; }

    bool EnableResetInputButton { get; set; }

    bool IsInteractable { get; set; }

    Action OkButtonReleased { get; set; }

    Action ResetInputButtonReleased { get; set; }
}

/// <summary>The texts of a gate.</summary>
public interface IAgeGateLabels
{
    string BottomTitle { get; set; }

    string ChallengePrompt { get; set; }

    string DetailedMessage { get; set; }

    string MiddleTitle { get; set; }

    string Title { get; set; }

    string TopTitle { get; set; }

    string UserInput { get; set; }
}
