using System;
using Engine;
using Engine.Objects;
using Roded.Patterns.Singleton;

namespace Roded.RodedNetwork;

/// <summary>Passes on when the game is put away, and taken up again.</summary>
public sealed class ApplicationPauseRelay : SingletonComponent<ApplicationPauseRelay>
{
    /// <summary>True when it is put away.</summary>
    public static event Action<bool> OnApplicationPaused;

    public static void Init() => PrewarmInstance();

    protected override void Initialize()
    {
        base.Initialize();
        App.PauseChanged += Tell;
    }

    protected override void Clear()
    {
        App.PauseChanged -= Tell;
        base.Clear();
    }

    private static void Tell(bool isPaused) => Guard.Raise(OnApplicationPaused, isPaused);

    [Engine.Frame.StartHook(Engine.Frame.StartMoment.BeforeFirstScene, Order = -100)]
    private static void Forget() => OnApplicationPaused = null;
}
