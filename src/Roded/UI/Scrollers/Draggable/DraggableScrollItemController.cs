using Engine.Numbers;
using Engine.Objects;

namespace Roded.UI.Scrollers.Draggable;

/// <summary>A list whose entries can be dragged out of it, such as a tray of stickers.</summary>
public class DraggableScrollItemController : ScrollItemController
{
    /// <summary>How far a finger moves off the list's way before it takes an entry along.</summary>
    public Vector2 ItemDragDeltaTolerance = new(30, 30);

    /// <summary>Holds the containers that are dragged out.</summary>
    public DraggableItemContainerManager ItemContainersManager;

    /// <summary>Whether entries can be dragged out of the list.</summary>
    public bool ItemContainerIsDraggable = true;

    /// <summary>Whether a container vanishes when the finger is lifted. Otherwise somebody else must put it down.</summary>
    public bool AutoDestroyDraggableItemContainer = true;

    /// <summary>Entries can be touched beyond the ends of the list.</summary>
    public bool HandleTouchesOutOfBounds = true;

    public bool HandleMultipleTouches => HandleMultipleTouch;

    public override void Initialize(bool force)
    {
        if ((force || !IsInitialized) && Alive(ItemContainersManager))
        {
            ItemContainersManager.ScrollController = this;
        }
        base.Initialize(force);
    }

    protected override void CreateItemContainer(string name)
    {
        if (!ItemContainerIsDraggable)
        {
            base.CreateItemContainer(name);
            return;
        }
        var container = new SceneObject(name).AddComponent<DraggableItemContainer>();
        (container.DragDeltaTolerance, container.ItemContainersManager) = (ItemDragDeltaTolerance, ItemContainersManager);
        (container.AutoDestroy, container.HandleTouchesOutOfBounds) = (AutoDestroyDraggableItemContainer, HandleTouchesOutOfBounds);
        SetUpContainer(container, Alive(ItemContainersManager) ? ItemContainersManager.Transform : Transform);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        ItemContainersManager = null;
    }
}
