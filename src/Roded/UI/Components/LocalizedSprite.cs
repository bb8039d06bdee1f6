using System;
using Engine.Objects;
using Roded.Localization;
using Roded.Localization.Content;
using Roded.Localization.Locales;
using Roded.Services;
using Roded.Sprites;

namespace Roded.UI.Components;

/// <summary>Shows the picture for the player's language: "Sign" becomes "SignFR".</summary>
public class LocalizedSprite : SceneComponent, IDisposable
{
    public RodedSprite Sprite;

    [Authored]
    private string _spriteBaseName = "";

    /// <summary>The code to try for languages without a picture of their own.</summary>
    [Authored]
    private string _fallbackLanguage = "";

    private ILocalizationService _service;

    public string SpriteBaseName => _spriteBaseName;

    /// <param name="spriteName">Null keeps the one it has.</param>
    public void Localize(string spriteName = null)
    {
        _spriteBaseName = string.IsNullOrEmpty(spriteName) ? _spriteBaseName : spriteName;
        if (!Alive(Sprite) || string.IsNullOrEmpty(_spriteBaseName))
        {
            return;
        }
        var name = _spriteBaseName;
        if (CoreServices.TryGet<ILocalizationService>(out var service) && service.Locale is { } locale)
        {
            name = Has(_spriteBaseName + XmlContentProvider.GetRodedLocaleID(locale)) ? _spriteBaseName + XmlContentProvider.GetRodedLocaleID(locale)
                : Has(_spriteBaseName + locale.ID) || string.IsNullOrEmpty(_fallbackLanguage) ? _spriteBaseName + locale.ID
                : _spriteBaseName + _fallbackLanguage;
        }
        Sprite.SwitchSprite(name);
    }

    public virtual void Dispose()
    {
        if (_service is not null)
        {
            _service.LocaleUpdated -= OnLocaleUpdated;
            _service = null;
        }
        GC.SuppressFinalize(this);
    }

    protected override void OnCreated()
    {
        Sprite = IfAlive(Sprite) ?? GetComponent<RodedSprite>();
        Localize();
        if (CoreServices.TryGet(out _service))
        {
            _service.LocaleUpdated += OnLocaleUpdated;
        }
    }

    protected override void OnDestroyed() => Dispose();

    private bool Has(string name) => !Alive(Sprite.AtlasData) || Sprite.AtlasData.Sprites.Contains(name);

    private void OnLocaleUpdated(Locale locale) => Localize();
}
