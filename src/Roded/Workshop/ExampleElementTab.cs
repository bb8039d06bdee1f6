using System.Collections.Generic;

namespace Roded.Workshop;

/// <summary>An example of a tab that saves nothing: it puts its elements right into the window.</summary>
public sealed class ExampleElementTab : IContent, IAutoLayoutContent, IScrollableContent
{
    private readonly List<IContentElement> _elements = [];

    public string ContentName => "Example Content Elements";

    public bool DisplayInDashboard => false;

    public int TabIndex { get; set; }

    public ScrollContentType ScrollContentType => ScrollContentType.VerticalLayoutGroup;

    public IReadOnlyList<IContentElement> Elements => _elements;

    public void Load()
    {
    }

    public void LoadElements(ContentParent parent) => ExampleContentTab.AddElements(_elements, parent);

    public void Save()
    {
    }

    public void UnloadElements()
    {
        _elements.ForEach(static element => element.UnloadElement());
        _elements.Clear();
    }
}
