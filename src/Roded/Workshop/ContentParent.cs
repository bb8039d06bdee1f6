using System.Collections.Generic;
using Engine.Screen.Pages;

namespace Roded.Workshop;

/// <summary>A place in the window. What was put into it stands there from top to bottom.</summary>
public sealed class ContentParent
{
    private const float Gap = 8;

    private readonly List<IContentElement> _elements = [];

    public IReadOnlyList<IContentElement> Elements => _elements;

    public void Add(IContentElement element) => _elements.Add(element);

    public void Remove(IContentElement element) => _elements.Remove(element);

    public void Draw(bool hasGaps = false)
    {
        // What is touched may take elements away.
        foreach (var element in _elements.ToArray())
        {
            element.Draw();
            if (hasGaps)
            {
                Gui.Space(Gap);
            }
        }
    }
}
