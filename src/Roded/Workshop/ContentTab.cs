namespace Roded.Workshop;

/// <summary>A tab that shows one thing, made anew whenever the tab comes into sight.</summary>
public abstract class ContentTab : SerializableTab
{
    /// <summary>The element that is shown now, or null.</summary>
    public IContentElement Content { get; private set; }

    public override void LoadElements(ContentParent parent)
    {
        var content = CreateContent();
        ContentInstantiated(content);
        content.LoadElement(parent);
    }

    public override void UnloadElements()
    {
        Content?.UnloadElement();
        Content = null;
    }

    protected abstract IContentElement CreateContent();

    /// <summary>Called when an element has been made, before it is drawn.</summary>
    protected virtual void ContentInstantiated(IContentElement content) => Content = content;
}
