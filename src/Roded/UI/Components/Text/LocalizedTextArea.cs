using Roded.Debugging;

namespace Roded.UI.Components.Text;

/// <summary>A longer text in the player's language.</summary>
public class LocalizedTextArea : TextArea
{
    public string LocalizedKey = "";

    protected override void LoadDefaultText()
    {
        Text = LocalizedTextUtility.GetLocalizedText(LocalizedKey, LocalizedKey);
        if (string.IsNullOrEmpty(Text))
        {
            Text = DefaultText;
            Devorni.Log($"LocalizedTextArea, LoadDefaultText: \"{SceneObject.Name}\", invalid key \"{LocalizedKey}\", using default text string: \"{DefaultText}\"");
        }
    }
}
