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

/// <summary>Somebody who wants to know when the canvases are being brought up to date.</summary>
public interface ICanvasElement
{
    /// <summary>Once for each stage, before it.</summary>
    void OnRebuild(CanvasStage stage);

    void OnLayoutCompleted();

    void OnGraphicsCompleted();
}

/// <summary>Brings all canvases up to date once a frame, and tells those who asked for it. Each asks anew for the next time.</summary>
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
        // What they changed still belongs to this picture.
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
        // Whoever is told may take others out.
        foreach (var element in s_told.ToArray())
        {
            if (Alive(element) && s_told.Contains(element))
            {
                Guard.Run(element, what);
            }
        }
    }
}
