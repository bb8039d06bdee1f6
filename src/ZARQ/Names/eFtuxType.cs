namespace ZARQ.Ftux;

/// <summary>The lessons that a new player gets.</summary>
public enum eFtuxType
{
    NONE = 0,
    HARBOR_VALE = 1,
    SAUR_VALE = 2,
}
