using System;
using Engine;
using Engine.Objects;

namespace Roded.Events;

/// <summary>What content wants to happen: a method of an object's components, by name, with at most one argument.</summary>
[Serializable]
public sealed class EventResponse
{
    public SceneObject Target;
    public string Method = "";
    public EventCallState CallState = EventCallState.RuntimeOnly;

    public void Invoke(object argument)
    {
        if (CallState != EventCallState.Off && Alive(Target) && !Target.SendMessage(Method, argument))
        {
            EngineLog.Warning($"{Target} has nothing called \"{Method}\".", Target);
        }
    }
}
