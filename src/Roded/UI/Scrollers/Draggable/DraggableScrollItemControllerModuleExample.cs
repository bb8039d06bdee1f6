using Engine.Objects;
using Engine.Screen.Letters;
using Roded.Debugging;
using Roded.UI.Components;

namespace Roded.UI.Scrollers.Draggable;

/// <summary>An example for those who build a list: shows its events in letters or in the log.</summary>
public class DraggableScrollItemControllerModuleExample : ItemManager
{
    private const string ItemMark = "****** DraggableScrollItemControllerModuleExample, ";
    private const string ButtonMark = "****** ScrollItemControllerModuleExample, ";

    [Authored]
    protected WorldText SelectedItemId;

    [Authored]
    protected WorldText SelectedButtonId;

    private bool _isScrolling;

    protected override void OnItemTouchBegin(ItemContainer container)
    {
        _isScrolling = false;
        Tell(SelectedItemId, "Tap Begin: " + container.ItemID, ItemMark + "OnItemTouchBegin: " + container.ItemID);
    }

    protected override void OnItemTouchTap(ItemContainer container)
        => Tell(SelectedItemId, "Tap End: " + container.ItemID, ItemMark + "OnItemTouchTap: " + container.ItemID);

    protected override void OnItemTouchDrop(ItemContainer container)
        => Tell(SelectedItemId, "Drop: " + container.ItemID, ItemMark + "OnItemTouchDrop: " + container.ItemID);

    protected override void OnScrollTouchMove(ScrollTouchController area)
    {
        base.OnScrollTouchMove(area);
        if (!_isScrolling)
        {
            _isScrolling = true;
            Tell(SelectedItemId, "Tap Cancelled.", ItemMark + "OnScrollTouchMove.");
        }
    }

    protected override void OnButtonDown(UIButton button)
    {
        base.OnButtonDown(button);
        Tell(SelectedButtonId, "Button Down: " + NameOf(button), ButtonMark + "OnButtonDown: " + NameOf(button));
    }

    protected override void OnButtonUp(UIButton button)
    {
        base.OnButtonUp(button);
        Tell(SelectedButtonId, "Button Up: " + NameOf(button), ButtonMark + "OnButtonUp: " + NameOf(button));
    }

    protected override void OnButtonFire(UIButton button)
        => Tell(SelectedButtonId, "Button Tap: " + NameOf(button), ButtonMark + "OnButtonTap: " + NameOf(button));

    private static string NameOf(UIButton button) => $"{button.SceneObject.Name}({button.UIButtonID})";

    private static void Tell(WorldText text, string shown, string logged)
    {
        if (Alive(text))
        {
            text.Text = shown;
        }
        else
        {
            Devorni.Log(logged);
        }
    }
}
