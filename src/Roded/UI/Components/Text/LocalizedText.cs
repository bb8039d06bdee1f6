namespace Roded.UI.Components.Text;

/// <summary>Letters in space that speak the player's language. With a <see cref="LocalizedFontText"/> beside them they change with it.</summary>
public class LocalizedText : BoundedText
{
    /// <summary>The text if there is no translation for the key.</summary>
    public string DefaultText = "";

    public string LocalizedKey = "";

    public virtual void SetKey(string key)
    {
        LocalizedKey = key;
        RefreshText();
    }

    public virtual void RefreshText()
    {
        var text = LocalizedTextUtility.GetLocalizedText(LocalizedKey, LocalizedKey);
        UpdateText(string.IsNullOrEmpty(text) || text == LocalizedKey ? DefaultText : text);
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        RefreshText();
    }
}
