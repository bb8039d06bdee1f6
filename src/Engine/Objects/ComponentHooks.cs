using System;
using System.Collections.Generic;
using System.Reflection;

namespace Engine.Objects;

/// <summary>Which hooks a type of component really has, so that a frame calls nobody for nothing.</summary>
internal sealed class ComponentHooks
{
    private static readonly Dictionary<Type, ComponentHooks> s_byType = [];

    private ComponentHooks(Type type)
    {
        Frame = Overrides(type, nameof(SceneComponent.OnFrame));
        LateFrame = Overrides(type, nameof(SceneComponent.OnLateFrame));
        Physics = Overrides(type, nameof(SceneComponent.OnPhysicsStep));
        FirstFrame = Overrides(type, nameof(SceneComponent.OnFirstFrame));
        HearsChildren = Overrides(type, nameof(SceneComponent.OnChildrenChanged));
        HearsTouches = Overrides(type, nameof(SceneComponent.OnTriggerEntered)) || Overrides(type, nameof(SceneComponent.OnTriggerLeft))
            || Overrides(type, nameof(SceneComponent.OnContactBegan)) || Overrides(type, nameof(SceneComponent.OnContactStayed))
            || Overrides(type, nameof(SceneComponent.OnContactEnded));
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
            s_byType[type] = hooks = new ComponentHooks(type);
        }
        return hooks;
    }

    private static bool Overrides(Type type, string hook)
    {
        const BindingFlags all = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        // A type may have others of the same name.
        var arguments = Array.ConvertAll(typeof(SceneComponent).GetMethod(hook, all)!.GetParameters(), static argument => argument.ParameterType);
        return type.GetMethod(hook, all, arguments)!.DeclaringType != typeof(SceneComponent);
    }
}
