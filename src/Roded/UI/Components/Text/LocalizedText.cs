namespace Roded.UI.Components.Text;

/// <summary>Letters in space that speak the player's language.</summary>
public class LocalizedText : BoundedText
{
    /// <summary>For a key that nobody has translated.</summary>
    public string DefaultText = "";
    public string LocalizedKey = "";

    public virtual void SetKey(string key)
    {
    }

    public virtual void RefreshText()
    {
    }
}
