using System;
using Engine;
using Engine.Objects;

namespace Roded.Events;

/// <summary>A method of one of an object's components, which content names, with at most one argument.</summary>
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
