using System;
using Engine.Objects;

namespace Engine.Screen.Controls;

/// <summary>Finds and tells the components of an object that listen to something.</summary>
internal static class Listeners
{
    public static void Tell<T, TWith>(SceneObject? thing, TWith with, Action<T, TWith> what) where T : class
    {
        if (!Alive(thing))
        {
            return;
        }
        for (var i = 0; i < thing.ComponentList.Count; i++)
        {
            if (thing.ComponentList[i] is T on && thing.ComponentList[i].IsActiveAndEnabled)
            {
                Guard.Run(on, with, what);
            }
        }
    }

    /// <summary>Finds the object itself or its nearest parent with a component of this type.</summary>
    [AliveOrNull]
    public static SceneObject? Find<T>(SceneObject? thing) where T : class
    {
        for (var at = thing; Alive(at); at = IfAlive(at.Transform.Parent)?.SceneObject)
        {
            foreach (var component in at.ComponentList)
            {
                if (component is T && component.IsActiveAndEnabled)
                {
                    return at;
                }
            }
        }
        return null;
    }
}
