using System;
using System.Linq;
using Engine.Frame;
using Engine.Objects;

namespace Roded.FrameHooks;

/// <summary>Calls back once a frame, for classes that are no components. Any thread may register and unregister.</summary>
public sealed class UpdateRunner : SceneComponent
{
    private static UpdateRunner s_instance;

    public static event Action LateUpdateCallback;
    public static event Action UpdateCallback;

    [AliveOrNull]
    public static UpdateRunner Instance
    {
        get
        {
            if (!Alive(s_instance))
            {
                s_instance = Scenes.FindComponents<UpdateRunner>().FirstOrDefault();
            }
            if (!Alive(s_instance))
            {
                s_instance = new SceneObject(nameof(UpdateRunner)).AddComponent<UpdateRunner>();
                s_instance.SceneObject.KeepAcrossScenes();
            }
            return s_instance;
        }
    }

    protected override void OnFrame() => Guard.Raise(UpdateCallback);

    protected override void OnLateFrame() => Guard.Raise(LateUpdateCallback);

    [StartHook(StartMoment.BeforeFirstScene, Order = -100)]
    private static void Start()
    {
        LateUpdateCallback = null;
        UpdateCallback = null;
        s_instance = null;
        _ = Instance;
    }
}
