using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Numbers;

namespace Engine.Screen.Pages;

/// <summary>An element of a page with an automatic position: a control, a gap or a group.</summary>
internal sealed class GuiNode
{
    public List<GuiNode> Children { get; } = [];

    public bool IsRow { get; init; }

    /// <summary>The content can be longer than the element itself.</summary>
    public bool IsScroll { get; init; }

    /// <summary>Takes a share of the room that is left. A group does so when it holds something that could use it.</summary>
    public bool IsFlexible { get; set; }

    /// <summary>A gap between its neighbours.</summary>
    public bool IsGap { get; init; }

    /// <summary>The fixed size; 0 for an automatic one.</summary>
    public Vector2 Size { get; init; }

    /// <summary>The preferred size.</summary>
    public Vector2 Wanted { get; set; }

    /// <summary>The preferred size of all children together.</summary>
    public Vector2 Inside { get; private set; }

    public Rect Place { get; private set; }

    public void Measure()
    {
        Vector2 sum = default, most = default;
        foreach (var child in Children)
        {
            child.Measure();
            IsFlexible |= child is { IsFlexible: true, IsGap: false } && Size.Equals(Vector2.Zero);
            sum += child.Wanted;
            most = Vector2.Max(most, child.Wanted);
        }
        Inside = IsRow ? new Vector2(sum.X, most.Y) : new Vector2(most.X, sum.Y);
        var wanted = Children.Count > 0 && !IsScroll ? Inside : Wanted;
        Wanted = new Vector2(Size.X > 0 ? Size.X : wanted.X, Size.Y > 0 ? Size.Y : wanted.Y);
    }

    public void PutInto(Rect place)
    {
        Place = place;
        var along = IsRow ? 0 : 1;
        var left = MathF.Max(0, place.Size[along] - Inside[along]) / Math.Max(1, Children.Count(static child => child.IsFlexible));
        var at = place.Min;
        foreach (var child in Children)
        {
            // Across, everything is as large as its group unless it said otherwise.
            var size = child.Size[1 - along] > 0 ? child.Size : place.Size;
            size[along] = child.Wanted[along] + (child.IsFlexible ? left : 0);
            child.PutInto(new Rect(at, size));
            at[along] += size[along];
        }
    }
}

/// <summary>
/// Finds places for things that are named one after the other. Each stands where the last frame's list would have it, so
/// that a page is described only once a frame.
/// </summary>
internal sealed class GuiLayout
{
    private readonly Stack<GuiNode> _open = new();
    private List<GuiNode> _before = [];
    private List<GuiNode> _now = [];

    public GuiLayout() => _open.Push(new GuiNode());

    /// <summary>The next thing as it was in the last frame; without a place when it is new.</summary>
    public GuiNode Next => _now.Count < _before.Count ? _before[_now.Count] : new GuiNode();

    public GuiNode Add(GuiNode node)
    {
        var before = Next;
        _open.Peek().Children.Add(node);
        _now.Add(node);
        return before;
    }

    public GuiNode Open(GuiNode group)
    {
        var before = Add(group);
        _open.Push(group);
        return before;
    }

    public void Close()
    {
        if (_open.Count > 1)
        {
            _open.Pop();
        }
    }

    /// <summary>Ends the list and finds the places for the next frame.</summary>
    public void End(Rect room)
    {
        while (_open.Count > 1)
        {
            _open.Pop();
        }
        var all = _open.Pop();
        all.Measure();
        all.PutInto(room);
        _open.Push(new GuiNode());
        (_before, _now) = (_now, _before);
        _now.Clear();
    }
}
