/*
 * Plays a whole drag on one object by calling its drag handlers directly, within a single call.
 * The steps run in the order of their array, and each reaches all enabled handlers before the next
 * begins, with the same pointer event throughout.
 */
using System;
using Engine.Objects;
using Engine.Screen.Controls;

namespace Roded.Extensions;

/// <summary>Drags things of the interface without a finger.</summary>
public static class EventSystemExtensions
{
    private static readonly Action<IPointerDrag, PointerEvent>[] s_steps =
    [
        static (target, pointer) => target.OnDragStarted(pointer),
        static (target, pointer) => target.OnDragged(pointer),
        static (target, pointer) => target.OnDragEnded(pointer),
    ];

    /// <summary>Begins a drag, moves nowhere and ends it.</summary>
    public static void SimulateDragAndDrop(this EventSystem self, SceneObject gameObject)
    {
        ThrowIfMissing(self);
        ThrowIfMissing(gameObject);
        var pointer = new PointerEvent { Target = gameObject, IsDragging = true };
        foreach (var step in s_steps)
        {
            // Looked up anew for each step, so a handler that an earlier step added, removed or
            // disabled is treated by its present state.
            foreach (var target in gameObject.GetComponents<IPointerDrag>())
            {
                if (target is SceneComponent { IsActiveAndEnabled: true })
                {
                    step(target, pointer);
                }
            }
        }
    }
}
