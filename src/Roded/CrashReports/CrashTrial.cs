using System;
using System.Threading;
using Engine.Objects;

namespace Roded.CrashReports;

/// <summary>Lets developers crash the game in different ways, to see what it reports.</summary>
public sealed class CrashTrial : SceneComponent
{
    public enum Way
    {
        None,

        /// <summary>An exception that nobody catches, beside the game.</summary>
        Worker,

        /// <summary>An exception in every frame: the game goes on.</summary>
        Component,

        /// <summary>A frame that doesn't end.</summary>
        Hang,
    }

    /// <summary>Done in the next frame.</summary>
    public Way Next { get; set; }

    protected override void OnFrame()
    {
        switch (Next)
        {
            case Way.Worker:
                new Thread(static () => throw new InvalidOperationException("A trial beside the game.")).Start();
                Next = Way.None;
                break;
            case Way.Component:
                throw new InvalidOperationException("A trial in a component.");
            case Way.Hang:
                Thread.Sleep(Timeout.Infinite);
                break;
        }
    }
}
