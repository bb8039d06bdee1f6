using System;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.UI.Components.Text;

/// <summary>Letters in space that keep to the box around them.</summary>
public class BoundedText : SceneComponent
{
    public event Action OnTextRefreshed
    {
        add { }
        remove { }
    }

    public bool IsMultiline;
    public Color TextColor = Color.Black;
    public bool IgnoreTextColor;

    public string CurrentText => "";

    public virtual void UpdateText(string text)
    {
    }

    public void SetTextColor(Color newTextColor, bool useMaterialColor)
    {
    }

    public void ForceRefresh()
    {
    }
}
