using System;
using System.Collections.Generic;
using Engine.Objects;

namespace Roded.Flow;

/// <summary>The views that are shown, the top one last.</summary>
public sealed class ViewStack : List<View>
{
    [AliveOrNull]
    public View Peek() => Count > 0 ? this[^1] : null;

    [AliveOrNull]
    public View Pop()
    {
        var top = Peek();
        if (Count > 0)
        {
            RemoveAt(Count - 1);
        }
        return top;
    }

    public void Push(View view) => Add(view);

    public int IndexOf(string key) => FindIndex(view => view.Key == key);
}

/// <summary>An action that came while the flow was busy.</summary>
public sealed record QueuedAction(Action Action, ViewNode ViewNode);

public delegate void OnViewDisplayed();
