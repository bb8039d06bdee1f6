using System;
using Engine.Objects;

namespace Roded.UI.Transitions;

/// <summary>A small animation that shows or hides something.</summary>
public interface ITransition
{
    event Action<ITransition> Completed;

    event Action<ITransition> Started;

    event Action<ITransition> Stopped;

    /// <summary>With how far it is, 0 to 1.</summary>
    event Action<ITransition, float> Updated;

    float Delay { get; set; }

    float Duration { get; set; }

    /// <summary>What is animated.</summary>
    EngineObject Subject { get; set; }

    void CompleteTransition();

    void StartTransition();

    void StopTransition();
}
