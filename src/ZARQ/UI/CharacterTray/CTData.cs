using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Characters;

namespace ZARQ.UI;

/// <summary>The looks of all pups' cards.</summary>
public class CTData : DataAsset
{
    [Authored]
    private string m_AvailableIconSpriteID = "";

    [Authored]
    private string m_AvailableIconDownSpriteID = "";

    /// <summary>Of the card of the pup that is being played.</summary>
    [Authored]
    private float m_IsCurrentCharacterAlpha = 0.5f;

    [Authored]
    private List<CTCharacterData> m_CharacterDatas = [];

    public string AvailableIconSpriteID => m_AvailableIconSpriteID;

    public string AvailableIconDownSpriteID => m_AvailableIconDownSpriteID;

    public float IsCurrentCharacterAlpha => m_IsCurrentCharacterAlpha;

    /// <returns>Null when there is none.</returns>
    public CTCharacterData GetCharacterData(CharacterName character) => m_CharacterDatas.Find(data => data.m_CharacterName == character);
}

[Serializable]
public class CTCharacterData
{
    public CharacterName m_CharacterName;

    /// <summary>The picture behind the pup.</summary>
    public string m_AvailableBackgroundID = "";

    public Texture m_ColorRamp;

    /// <summary>The name of this entry in editor tools.</summary>
    public string m_Name => m_CharacterName.ToString();
}
