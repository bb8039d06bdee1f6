using System;
using System.Collections.Generic;
using Engine.Objects;

namespace ZARQ.Characters;

public enum eMaterialFX
{
    NONE = 0,
    FLASH_BRIGHTNESS = 1,
}

/// <summary>Plays effects on a pup's materials.</summary>
public class CharacterMaterialFXController : BaseCharacterController
{
    [Authored]
    protected List<KeyToFlashMaterialFX> _keyToFlashMaterialFXs = [];

    public void PlayFX(eMaterialFX key)
    {
    }
}

[Serializable]
public sealed class KeyToFlashMaterialFX
{
    public eMaterialFX MaterialFXKey;
    public BaseMaterialFX MaterialFX;
}
