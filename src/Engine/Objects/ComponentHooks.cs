using System;
using System.Collections.Generic;

namespace Engine.Objects;

/// <summary>Which hooks a type of component really has, so that a frame calls nobody for nothing.</summary>
internal sealed class ComponentHooks
{
    private static readonly Dictionary<Type, ComponentHooks> s_byType = [];

    private ComponentHooks(SceneComponent component)
    {
        Frame = Overrides(component.OnFrame);
        LateFrame = Overrides(component.OnLateFrame);
        Physics = Overrides(component.OnPhysicsStep);
        FirstFrame = Overrides(component.OnFirstFrame);
        HearsChildren = Overrides(component.OnChildrenChanged);
        HearsTouches = Overrides(component.OnTriggerEntered) || Overrides(component.OnTriggerLeft)
            || Overrides(component.OnContactBegan) || Overrides(component.OnContactStayed) || Overrides(component.OnContactEnded);
    }

    public bool Frame { get; }
    public bool LateFrame { get; }
    public bool Physics { get; }
    public bool FirstFrame { get; }
    public bool HearsChildren { get; }
    public bool HearsTouches { get; }

    public static ComponentHooks Of(SceneComponent component)
    {
        var type = component.GetType();
        if (!s_byType.TryGetValue(type, out var hooks))
        {
            s_byType[type] = hooks = new ComponentHooks(component);
        }
        return hooks;
    }

    private static bool Overrides(Delegate hook) => hook.Method.DeclaringType != typeof(SceneComponent);
}
