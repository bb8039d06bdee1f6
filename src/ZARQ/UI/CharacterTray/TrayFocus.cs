using System;
using Engine.Objects;
using Engine.Screen.Controls;

namespace ZARQ.UI;

/// <summary>Lets keys go along the cards of the pups, and take one.</summary>
public sealed class TrayFocus : Selectable, ISubmitTarget
{
    [Authored, Needed]
    private CTTray _tray;

    [Authored, Needed]
    private CharacterTrayScrollItemController _list;

    private int _at;

    private CTCard Card => ((CharacterTrayScrollDataItem)_list.ScrollData.ComponentList[_at]).CTCard;

    public override void OnMoved(FocusDirection direction)
    {
        if (direction is not (FocusDirection.Left or FocusDirection.Right))
        {
            base.OnMoved(direction);
            return;
        }
        _at = Math.Clamp(_at + (direction == FocusDirection.Right ? 1 : -1), 0, _list.ScrollData.ComponentList.Count - 1);
        _tray.Show(Card);
        if (_list.IsScrollable)
        {
            _list.ScrollTo(_list.ScrollVelocity, _at, scrollToClosest: true, ignoreCurrentIndex: false);
        }
    }

    public void OnSubmitted() => Card.Tap();

    public override void OnSelected()
    {
        base.OnSelected();
        _at = Math.Max(0, _list.ScrollData.ComponentList.FindIndex(item => ((CharacterTrayScrollDataItem)item).CTCard == _tray.CurrentCard));
        _tray.Show(Card);
    }
}
