/*
 * Checks that an event stored as content can join components that hold no reference to one
 * another. The test writes an event asset and a template naming it, loads both, then follows a
 * number from the invoker through the event and the handler's response list to Neighbour, which
 * records it. The files must be written before the template is loaded.
 */
using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Objects;
using Roded.Events;

namespace Roded.Tests.Events;

public sealed class ScriptableEventTests : RodedTest
{
    [Fact]
    public void Content_wires_components_that_do_not_know_each_other()
    {
        Write("Rung.asset.json", """{ "type": "BellEvent" }""");
        // Invoker and handler meet only through the name "Rung". The second response has CallState
        // "Off", so invoking with 3 is heard once, not twice.
        Write("Bell.template.json", """
            { "children": [
              { "name": "Rope", "components": [{ "type": "BellInvoker", "_event": "Rung" }] },
              { "name": "Tower", "components": [{ "type": "BellHandler", "_event": "Rung", "_response": [{ "Target": "Ear", "Method": "Hear" }, { "Target": "Ear", "Method": "Hear", "CallState": "Off" }] }] },
              { "name": "Ear", "components": ["Neighbour"] } ] }
            """);
        var bell = Instantiate(Resources.Load<SceneObject>("Bell")!);
        var heard = bell.GetComponentInChildren<Neighbour>()!.Heard;
        var handler = bell.GetComponentInChildren<BellHandler>()!;

        bell.GetComponentInChildren<BellInvoker>()!.Invoke(3);
        // A disabled handler ignores its event, so the 4 never reaches the list.
        handler.ComponentEnabled = false;
        handler.Event.Invoke(4);
        Assert.Equal([3], heard);

        // The event is swapped while the handler is disabled. Enabling it and invoking without an
        // argument adds two zeros, the default of int.
        handler.Event = DataAsset.Create<BellEvent>();
        handler.ComponentEnabled = true;
        handler.Event.Invoke();
        Assert.Equal([3, 0, 0], heard);
        Assert.Throws<InvalidOperationException>(() => handler.AddPersistentListener(bell.GetComponentInChildren<Neighbour>()!.Hear, EventCallState.RuntimeOnly));
        Assert.Empty(Complaints);
    }

    internal sealed class BellEvent : ScriptableEvent<int>;

    internal sealed class BellInvoker : ScriptableEventInvoker<int>;

    internal sealed class BellHandler : ScriptableEventHandler<int>;

    internal sealed class Neighbour : SceneComponent
    {
        public List<int> Heard { get; } = [];

        public void Hear(int strokes) => Heard.Add(strokes);
    }
}
