using System;
using Engine.Screen.Pages;

namespace Roded.Workshop;

/// <summary>An element that is in the window from when it is loaded until it is unloaded.</summary>
public abstract class ContentElement : IContentElement
{
    private ContentParent _parent;

    public virtual void LoadElement(ContentParent parent)
    {
        UnloadElement();
        _parent = parent;
        parent.Add(this);
    }

    public virtual void UnloadElement()
    {
        _parent?.Remove(this);
        _parent = null;
    }

    public abstract void Draw();
}

public sealed class TextContentElement : ContentElement
{
    public string Text { get; set; } = "";

    public override void Draw() => Gui.Label(Text);
}

public sealed class ButtonContentElement : ContentElement
{
    public event Action OnClick;

    public string Text { get; set; } = "";

    public override void Draw()
    {
        if (Gui.Button(Text))
        {
            OnClick?.Invoke();
        }
    }
}

public sealed class InputContentElement : ContentElement
{
    /// <summary>Each change of what was typed.</summary>
    public event Action<string> UpdateStatus;

    public string PlaceholderText { get; set; } = "";

    public string Text { get; set; } = "";

    public override void Draw()
    {
        var now = Gui.Field(Text, PlaceholderText);
        if (now != Text)
        {
            Text = now;
            UpdateStatus?.Invoke(now);
        }
    }

    public override void UnloadElement()
    {
        base.UnloadElement();
        UpdateStatus = null;
    }
}

/// <summary>An element that a callback draws.</summary>
public sealed class DrawnContentElement(Action draw) : ContentElement
{
    public override void Draw() => draw();
}
