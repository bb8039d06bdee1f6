using System;
using Engine.Screen.Pages;

namespace Roded.Workshop;

public sealed class TextContentElement : IContentElement
{
    public string Text { get; set; } = "";

    public void Draw() => Gui.Label(Text);
}

public sealed class ButtonContentElement : IContentElement
{
    public event Action OnClick;

    public string Text { get; set; } = "";

    public void Draw()
    {
        if (Gui.Button(Text))
        {
            OnClick?.Invoke();
        }
    }
}

public sealed class InputContentElement : IContentElement
{
    private string _text = "";

    /// <summary>Each change of what was typed.</summary>
    public event Action<string> UpdateStatus;

    public string PlaceholderText { get; set; } = "";

    public void Draw()
    {
        var now = Gui.Field(_text, PlaceholderText);
        if (now != _text)
        {
            _text = now;
            UpdateStatus?.Invoke(now);
        }
    }
}
