using System.Collections.Generic;
using Engine.Screen.Pages;

namespace Roded.Workshop;

/// <summary>A part of the window, with its elements from top to bottom.</summary>
public sealed class ContentParent
{
    private const float Gap = 8;

    private readonly List<IContentElement> _elements = [];

    public IReadOnlyList<IContentElement> Elements => _elements;

    public void Add(IContentElement element) => _elements.Add(element);

    public void Remove(IContentElement element) => _elements.Remove(element);

    public void Draw(bool hasGaps = false)
    {
        // A copy, as an element that is touched may remove others.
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
