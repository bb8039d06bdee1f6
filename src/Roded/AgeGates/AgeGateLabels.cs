/*
 * Lets a gate read and write its texts as plain strings while the labels behind them stay
 * optional. The string properties go through Get and Set, which pass over a label that the scene
 * lacks.
 */
using Engine.Objects;
using Roded.UI;

namespace Roded.AgeGates;

/// <summary>The texts of a gate's screen; an empty one is hidden.</summary>
public sealed class AgeGateLabels : SceneComponent, IAgeGateLabels
{
    [Authored]
    private ZUIText _bottomTitleText;

    [Authored]
    private ZUIText _challengePromptText;

    [Authored]
    private ZUIText _detailedMessage;

    [Authored]
    private ZUIText _middleTitleText;

    [Authored]
    private ZUIText _titleText;

    [Authored]
    private ZUIText _topTitleText;

    [Authored]
    private ZUIText _userInputText;

    /// <summary>
    /// The control itself rather than its text, so the caller must check that it is alive.
    /// </summary>
    public ZUIText TitleText => _titleText;

    public ZUIText TopTitleText => _topTitleText;

    public string BottomTitle { get => Get(_bottomTitleText); set => Set(_bottomTitleText, value); }

    public string ChallengePrompt { get => Get(_challengePromptText); set => Set(_challengePromptText, value); }

    public string DetailedMessage { get => Get(_detailedMessage); set => Set(_detailedMessage, value); }

    public string MiddleTitle { get => Get(_middleTitleText); set => Set(_middleTitleText, value); }

    public string Title { get => Get(_titleText); set => Set(_titleText, value); }

    public string TopTitle { get => Get(_topTitleText); set => Set(_topTitleText, value); }

    public string UserInput { get => Get(_userInputText); set => Set(_userInputText, value); }

    private static string Get(ZUIText label) => Alive(label) ? label.Value : "";

    /// <summary>
    /// Null and empty both hide the label; the next text that isn't empty shows it again. On a
    /// missing label the value is dropped, and Get then answers with an empty text.
    /// </summary>
    private static void Set(ZUIText label, string value)
    {
        if (Alive(label))
        {
            label.SceneObject.SetActive(!string.IsNullOrEmpty(value));
            label.Value = value;
        }
    }
}
