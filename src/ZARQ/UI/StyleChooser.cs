using System;
using System.Collections.Generic;
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.UI;
using Roded.UI.Styles;

namespace ZARQ.UI;

/// <summary>Dresses everything below it in the style that a toggle stands for.</summary>
public sealed class StyleChooser : SceneComponent
{
    [Serializable]
    public sealed class Choice
    {
        public Toggle Toggle;
        public ZUIStyleResource Style;
    }

    [Authored]
    private ZUIToggleGroup _group;

    [Authored]
    private List<Choice> _choices = [];

    protected override void OnCreated()
    {
        _choices.ForEach(choice => _group.AddToggle(choice.Toggle));
        _group.ActiveToggleChanged += Dress;
    }

    protected override void OnFirstFrame() => Dress(_group.GetActiveToggle());

    private void Dress(Toggle toggle)
    {
        if (_choices.Find(choice => choice.Toggle == toggle) is not { } chosen)
        {
            return;
        }
        foreach (var part in GetComponentsInChildren<IZUIStylable>(includeInactive: true))
        {
            part.Style = chosen.Style;
        }
    }
}
