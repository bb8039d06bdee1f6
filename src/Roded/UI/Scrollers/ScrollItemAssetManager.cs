using Engine.Assets;
using Engine.Objects;
using Roded.Patterns.Singleton;

namespace Roded.UI.Scrollers;

/// <summary>Says which entries may be taken out of their lists, and what they become where they are dropped.</summary>
public class ScrollItemAssetManager : SingletonComponent<ScrollItemAssetManager>
{
    /// <summary>Writes its answer, true before.</summary>
    public delegate void IsUnlockedDelegate(string itemID, ref bool isUnlocked);

    /// <summary>Writes what it made.</summary>
    public delegate void OnLoadDropItemDelegate(string itemID, ref SceneObject dropItem);

    /// <summary>The folder with a template for each entry, called by its id.</summary>
    public string TemplatePath = "";

    /// <summary>Else <see cref="OnLoadedDropItem"/> is asked.</summary>
    public bool UseDefaultLoadDropItem = true;

    private IsUnlockedDelegate _onIsUnlocked;
    private OnLoadDropItemDelegate _onLoadDropItem;

    public event IsUnlockedDelegate OnIsUnlocked
    {
        add => _onIsUnlocked += value;
        remove => _onIsUnlocked -= value;
    }

    public event OnLoadDropItemDelegate OnLoadedDropItem
    {
        add => _onLoadDropItem += value;
        remove => _onLoadDropItem -= value;
    }

    /// <summary>A new object that belongs to whoever asks, or null.</summary>
    public virtual SceneObject LoadDropItem(string itemID)
    {
        SceneObject made = null;
        if (!UseDefaultLoadDropItem)
        {
            _onLoadDropItem?.Invoke(itemID, ref made);
        }
        else if (!string.IsNullOrEmpty(TemplatePath) && Resources.Load<SceneObject>($"{TemplatePath}/{itemID}") is { } template)
        {
            made = Instantiate(template);
        }
        return made;
    }

    /// <summary>Of several who answer, the last one counts.</summary>
    public virtual bool IsUnlocked(string itemID)
    {
        var isUnlocked = true;
        _onIsUnlocked?.Invoke(itemID, ref isUnlocked);
        return isUnlocked;
    }
}
