using System.Collections.Generic;

namespace Roded.Workshop;

/// <summary>An example of a tab with a layout and elements. It isn't in the list of tabs, but opens by its name.</summary>
public sealed class ExampleContentTab : ContentTab, IAutoLayoutContent, IScrollableContent
{
    private readonly List<IContentElement> _elements = [];

    public override string ContentName => "Example Content";

    public override bool DisplayInDashboard => false;

    public ScrollContentType ScrollContentType => ScrollContentType.Simple;

    public IReadOnlyList<IContentElement> Elements => _elements;

    /// <summary>Adds one element of each kind.</summary>
    public static void AddElements(List<IContentElement> elements, ContentParent parent)
    {
        elements.AddRange(
        [
            new InputContentElement { PlaceholderText = "This is an example of InputContentElement..." },
            new TextContentElement { Text = "This is an example of TextContentElement" },
            new ButtonContentElement { Text = "This is an example of ButtonContentElement" },
        ]);
        elements.ForEach(element => element.LoadElement(parent));
    }

    public override void UnloadElements()
    {
        base.UnloadElements();
        _elements.ForEach(static element => element.UnloadElement());
        _elements.Clear();
    }

    protected override IContentElement CreateContent() => new ExampleContentLayout();

    protected override void ContentInstantiated(IContentElement content)
    {
        base.ContentInstantiated(content);
        AddElements(_elements, ((ExampleContentLayout)content).ContentParent);
    }
}

public sealed class ExampleContentLayout : ContentElement
{
    public ContentParent ContentParent { get; } = new();

    public override void Draw() => ContentParent.Draw();
}
