/*
 * Passes the gate's texts on to labels in the scene and keeps no copy, so a read gives what the
 * label holds. A label that is missing reads as empty and ignores writes, which lets a scene leave
 * some out.
 */
using Engine.Objects;
using Engine.Screen.Letters;

namespace Roded.AgeGates.Legacy;

/// <summary>Texts that stand in space; an empty one is hidden.</summary>
public sealed class LegacyAgeGateLabels : SceneComponent, IAgeGateLabels
{
    public WorldText ChallengePromptText { get; set; }

    public WorldText TitleText { get; set; }

    public WorldText UserInputText { get; set; }

    public WorldText DetailedMessageText { get; set; }

    public string ChallengePrompt { get => Get(ChallengePromptText); set => Set(ChallengePromptText, value); }

    public string Title { get => Get(TitleText); set => Set(TitleText, value); }

    public string UserInput { get => Get(UserInputText); set => Set(UserInputText, value); }

    public string DetailedMessage { get => Get(DetailedMessageText); set => Set(DetailedMessageText, value); }

    // This screen has no place for these texts.
    public string TopTitle { get => ""; set { } }

    public string MiddleTitle { get => ""; set { } }

    public string BottomTitle { get => ""; set { } }

    private static string Get(WorldText label) => Alive(label) ? label.Text : "";

    private static void Set(WorldText label, string value)
    {
        if (Alive(label))
        {
            label.Text = value ?? "";
            // Null and empty text both hide the whole object, and the next text that is not empty
            // brings it back.
            label.SceneObject.SetActive(!string.IsNullOrEmpty(value));
        }
    }
}
