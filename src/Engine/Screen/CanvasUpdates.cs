using System.Collections.Generic;
using Engine.Objects;
using Engine.Screen.Layout;

namespace Engine.Screen;

/// <summary>The steps in which canvases are brought up to date.</summary>
public enum CanvasStage
{
    Layout,
    Graphics,
}

/// <summary>Is notified while the canvases are being updated.</summary>
public interface ICanvasElement
{
    /// <summary>Called once before each stage.</summary>
    void OnRebuild(CanvasStage stage);

    void OnLayoutCompleted();

    void OnGraphicsCompleted();
}

/// <summary>
/// Updates all canvases once in each frame, and notifies all elements that have asked for it. They have to ask again for
/// the next time.
/// </summary>
public static class CanvasUpdates
{
    private static readonly List<ICanvasElement> s_waiting = [];
    private static readonly List<ICanvasElement> s_told = [];

    public static void Register(ICanvasElement element)
    {
        if (!s_waiting.Contains(element))
        {
            s_waiting.Add(element);
        }
    }

    public static void Unregister(ICanvasElement element)
    {
        s_waiting.Remove(element);
        s_told.Remove(element);
    }

    internal static void Run()
    {
        if (s_waiting.Count == 0)
        {
            LayoutPass.Settle();
            return;
        }
        s_told.AddRange(s_waiting);
        s_waiting.Clear();
        Tell(static element => element.OnRebuild(CanvasStage.Layout));
        LayoutPass.Settle();
        Tell(static element => element.OnLayoutCompleted());
        // Changes that the elements have made still count for this picture.
        LayoutPass.Settle();
        Tell(static element => element.OnRebuild(CanvasStage.Graphics));
        Tell(static element => element.OnGraphicsCompleted());
        s_told.Clear();
    }

    internal static void Reset()
    {
        s_waiting.Clear();
        s_told.Clear();
    }

    private static void Tell(System.Action<ICanvasElement> what)
    {
        // An element may remove others during the loop.
        foreach (var element in s_told.ToArray())
        {
            if (Alive(element) && s_told.Contains(element))
            {
                Guard.Run(element, what);
            }
        }
    }
}
