namespace ZARQ.Ftux;

/// <summary>The tutorials.</summary>
public enum eFtuxType
{
    NONE = 0,
    HARBOR_VALE = 1,
    SAUR_VALE = 2,
}
