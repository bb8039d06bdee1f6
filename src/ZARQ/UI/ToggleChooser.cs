using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Objects;
using Engine.Screen.Controls;
using Roded.Localization;
using Roded.Localization.Locales;
using Roded.Services;
using Roded.UI;
using Roded.UI.Styles;

namespace ZARQ.UI;

/// <summary>Several toggles that take turns, each for one value.</summary>
public abstract class ToggleChooser : SceneComponent
{
    [Serializable]
    public sealed class Choice
    {
        public Toggle Toggle;
        public string Value;
    }

    [Authored]
    private ZUIToggleGroup _group;

    [Authored]
    private List<Choice> _choices = [];

    protected abstract void Choose(string value);

    /// <summary>What is chosen before anybody does; null leaves it to the toggles.</summary>
    protected virtual string FindCurrent() => null;

    protected override void OnCreated()
    {
        var current = FindCurrent();
        foreach (var choice in _choices)
        {
            _group.AddToggle(choice.Toggle);
            choice.Toggle.IsOn = current is null ? choice.Toggle.IsOn : choice.Value == current;
        }
        _group.ActiveToggleChanged += OnActiveToggleChanged;
    }

    protected override void OnFirstFrame() => OnActiveToggleChanged(_group.GetActiveToggle());

    private void OnActiveToggleChanged(Toggle toggle)
    {
        if (_choices.Find(choice => choice.Toggle == toggle) is { } chosen)
        {
            Choose(chosen.Value);
        }
    }
}

/// <summary>Dresses everything below it in a style.</summary>
public sealed class StyleChooser : ToggleChooser
{
    protected override void Choose(string value)
    {
        var style = Resources.Load<ZUIStyleResource>(value);
        foreach (var part in GetComponentsInChildren<IZUIStylable>(includeInactive: true))
        {
            part.Style = style;
        }
    }
}

/// <summary>Lets the whole game speak another language, until it starts again.</summary>
public sealed class LanguageChooser : ToggleChooser
{
    protected override string FindCurrent() => CoreServices.Get<ILocalizationService>()?.Locale?.ID;

    protected override void Choose(string value)
    {
        if (CoreServices.TryGet<ILocalizationService>(out var service) && service.Locale?.ID != value)
        {
            service.Locale = Locale.Parse(value);
        }
    }
}
