using System;
using System.Collections.Generic;
using Engine.Numbers;
using Engine.Objects;

namespace Roded.UI.Scrollers.Draggable;

/// <summary>Holds the containers that were dragged out of a list, and fills their places.</summary>
public class DraggableItemContainerManager : SceneComponent
{
    /// <summary>How much nearer than the list it is.</summary>
    public const float DraggableItemContainerZoffset = 0.01f;

    /// <summary>Told of each that took another's place in the list.</summary>
    public event Action<SceneObject> ItemCloned;

    [NotAuthored]
    public List<SceneObject> CurrentDraggableItemContainers = [];

    public ScrollItemController ScrollController { get; set; }

    /// <summary>Puts a copy into the list, in the place of a container that is now this manager's.</summary>
    /// <returns>Null when there is nothing to copy.</returns>
    public virtual SceneObject Clone(SceneObject toClone)
    {
        if (!Alive(toClone))
        {
            return null;
        }
        var source = toClone.GetComponent<ItemContainer>();
        var shown = IfAlive(source)?.Item;
        var copy = Instantiate(toClone, Transform);
        copy.Name = toClone.Name;
        (copy.Transform.LocalPosition, copy.Transform.LocalScale) = (toClone.Transform.LocalPosition, toClone.Transform.LocalScale);
        var container = copy.GetComponent<ItemContainer>();
        if (Alive(source) && Alive(source.ScrollDataItem))
        {
            // The entry's own object stays in the list; a copy of it goes with the finger.
            if (Alive(shown))
            {
                var twin = copy.Transform.GetChild(shown.Transform.SiblingIndex);
                twin.SetParent(toClone.Transform, keepWorldPose: false);
                shown.Transform.SetParent(copy.Transform, keepWorldPose: false);
                source.Item = twin.SceneObject;
            }
            (container.ItemID, container.DetectButtons, container.ScrollController) = (source.ItemID, source.DetectButtons, source.ScrollController);
            (container.ScrollDataItem, container.Item) = (source.ScrollDataItem, shown);
            (container.SfxTouchBegin, container.SfxTouchEnded, container.SfxTap) = (source.SfxTouchBegin, source.SfxTouchEnded, source.SfxTap);
            (container.FeedbackPositionOffset, container.FeedbackScaleOffset) = (source.FeedbackPositionOffset, source.FeedbackScaleOffset);
            if (ScrollController is DraggableScrollItemController list && Alive(list))
            {
                (container.HandleMultipleTouch, container.TouchPriority) = (list.HandleMultipleTouches, list.TouchPriority);
            }
            if (source is DraggableItemContainer dragged && container is DraggableItemContainer draggable)
            {
                draggable.ItemContainersManager = dragged.ItemContainersManager;
            }
        }
        toClone.Transform.LocalPosition -= new Vector3(0, 0, DraggableItemContainerZoffset);
        OnClone(source, container);
        IfAlive(ScrollController)?.UpdateItemContainersList(copy, toClone);
        if (!CurrentDraggableItemContainers.Contains(toClone))
        {
            CurrentDraggableItemContainers.Add(toClone);
        }
        OnItemCloned(copy);
        return copy;
    }

    public bool IsManaged(SceneObject container) => Alive(container) && CurrentDraggableItemContainers.Contains(container);

    /// <summary>Destroys one of its containers, or with null all of them. Others stay.</summary>
    public void DestroyDraggableItemContainer(SceneObject container)
    {
        if (!Alive(container))
        {
            CurrentDraggableItemContainers.ForEach(Destroy);
            CurrentDraggableItemContainers.Clear();
        }
        else if (CurrentDraggableItemContainers.Remove(container))
        {
            Destroy(container);
        }
    }

    protected override void OnDestroyed()
    {
        DestroyDraggableItemContainer(null);
        ScrollController = null;
    }

    protected virtual void OnClone(ItemContainer oldContainer, ItemContainer newContainer)
    {
    }

    protected virtual void OnItemCloned(SceneObject copy) => Guard.Raise(ItemCloned, copy);
}
