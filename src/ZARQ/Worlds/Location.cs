using Newtonsoft.Json;
using ZARQ.Utilities;

namespace ZARQ.Worlds;

/// <summary>
/// The places one can travel to. Numbers and names are kept in saves, and the names are the names of files:
/// never change either.
/// </summary>
[JsonConverter(typeof(SafeStringEnumConverter<Location>))]
public enum Location
{
    None = 0,
    Spirehold = 1,
    Bridge = 2,
    PetSalon = 3,
    MainStreet = 4,
    CityHall = 5,
    ResidentialStreet = 6,
    TrainStation = 7,
    MrQuillansCafe = 8,
    Beach = 9,
    HolvosFarm = 10,
    TolbosMountain = 11,
    SnowmanActivity = 12,
    Saurvale_Hub = 51,
    Saurvale_Volcano = 52,
    Saurvale_Swamp = 53,
    Saurvale_Waterfall = 54,
    Brumbo_Hub = 101,
    Brumbo_Canyon = 102,
    Brumbo_Mountain = 103,
    Brumbo_SummerPark = 104,
    Brumbo_Stadium = 105,
    ValdroPups_Hub = 151,
    ValdroPups_GrimbaldsCave = 152,
    ValdroPups_SpottasNest = 153,
    ValdroPups_MimzosTower = 154,
    WendrosJungle = 155,
    Aquenne = 200,
    CoralReef = 201,
    SquidLand = 202,
    GrandholmCastle = 251,
    GrandholmCity = 252,
    GrandholmHighlands = 253,
    AeroliftCastle = 301,
    AeroliftGrandholm = 302,
    AeroliftWingholt = 303,
}
