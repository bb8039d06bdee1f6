using System.Globalization;
using Engine.Objects;
using Engine.Screen.Letters;

namespace Roded.UI.Components.Text;

/// <summary>Shows a value. Derived classes say how it is written.</summary>
public abstract class DataInfoTextView : SceneComponent
{
    [Needed]
    public WorldText Text;

    public virtual void UpdateView(int value) => UpdateText(FormatData(value));

    public virtual void UpdateView(string value) => UpdateText(FormatData(value));

    public virtual void UpdateView(float value) => UpdateText(FormatData(value));

    protected virtual string FormatData(int value) => value.ToString(CultureInfo.CurrentCulture);

    protected virtual string FormatData(string value) => value;

    protected virtual string FormatData(float value) => value.ToString(CultureInfo.CurrentCulture);

    private void UpdateText(string text) => Text.Text = text;
}
