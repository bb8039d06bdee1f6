/*
 * Gives names to language codes, so that callers can write ISO6392.FRE instead of a bare string.
 * The constants have no logic behind them, and the two nested classes don't refer to each other.
 * GetAudioLanguageIndex in VideoResource compares codes as whole strings and ignores only case, so
 * a track marked "fre" is found by "fre" or "FRE", but not by "fr" or "fra". The code that is
 * asked for must therefore have the same form as the track's. As these are constants, their values
 * are copied into the assemblies that use them, which must be built again after a value changes.
 */
using System;
using System.Collections.Generic;

namespace Roded.Videos.Localization;

/// <summary>The codes by which the tracks of a film name their languages.</summary>
public static class Languages
{
    /// <summary>From two letters to those three that films have.</summary>
    private static readonly Dictionary<string, string> m_LanguageCodeMap = new(StringComparer.OrdinalIgnoreCase)
    {
        ["ar"] = "ara", ["de"] = "ger", ["en"] = "eng", ["es"] = "spa", ["fr"] = "fre", ["id"] = "ind", ["it"] = "ita", ["ja"] = "jpn", ["ko"] = "kor",
        ["ms"] = "may", ["nl"] = "dut", ["pt"] = "por", ["ru"] = "rus", ["sv"] = "swe", ["th"] = "tha", ["tr"] = "tur", ["zh"] = "chi",
    };

    /// <summary>Two letters.</summary>
    public static class ISO6391
    {
        /// <summary>
        /// The capitals matter for some names: in lower case, "is" and "as" are C# keywords and
        /// couldn't be used as they are. Keep the alphabetical order when adding a code, as it
        /// shows at once whether the code is already there; a second constant of the same name
        /// doesn't compile. A value from this class doesn't match a track that carries three
        /// letters, since "de" equals neither "ger" nor "deu".
        /// </summary>
        public const string
            AA = "aa", AB = "ab", AE = "ae", AF = "af", AK = "ak", AM = "am", AN = "an", AR = "ar", AS = "as", AV = "av", AY = "ay", AZ = "az",
            BA = "ba", BE = "be", BG = "bg", BH = "bh", BI = "bi", BM = "bm", BN = "bn", BO = "bo", BR = "br", BS = "bs", CA = "ca", CE = "ce",
            CH = "ch", CO = "co", CR = "cr", CS = "cs", CU = "cu", CV = "cv", CY = "cy", DA = "da", DE = "de", DV = "dv", DZ = "dz", EE = "ee",
            EL = "el", EN = "en", EO = "eo", ES = "es", ET = "et", EU = "eu", FA = "fa", FF = "ff", FI = "fi", FJ = "fj", FO = "fo", FR = "fr",
            FY = "fy", GA = "ga", GD = "gd", GL = "gl", GN = "gn", GU = "gu", GV = "gv", HA = "ha", HE = "he", HI = "hi", HO = "ho", HR = "hr",
            HT = "ht", HU = "hu", HY = "hy", HZ = "hz", IA = "ia", ID = "id", IE = "ie", IG = "ig", II = "ii", IK = "ik", IO = "io", IS = "is",
            IT = "it", IU = "iu", JA = "ja", JV = "jv", KA = "ka", KG = "kg", KI = "ki", KJ = "kj", KK = "kk", KL = "kl", KM = "km", KN = "kn",
            KO = "ko", KR = "kr", KS = "ks", KU = "ku", KV = "kv", KW = "kw", KY = "ky", LA = "la", LB = "lb", LG = "lg", LI = "li", LN = "ln",
            LO = "lo", LT = "lt", LU = "lu", LV = "lv", MG = "mg", MH = "mh", MI = "mi", MK = "mk", ML = "ml", MN = "mn", MR = "mr", MS = "ms",
            MT = "mt", MY = "my", NA = "na", NB = "nb", ND = "nd", NE = "ne", NG = "ng", NL = "nl", NN = "nn", NO = "no", NR = "nr", NV = "nv",
            NY = "ny", OC = "oc", OJ = "oj", OM = "om", OR = "or", OS = "os", PA = "pa", PI = "pi", PL = "pl", PS = "ps", PT = "pt", QU = "qu",
            RM = "rm", RN = "rn", RO = "ro", RU = "ru", RW = "rw", SA = "sa", SC = "sc", SD = "sd", SE = "se", SG = "sg", SH = "sh", SI = "si", SK = "sk",
            SL = "sl", SM = "sm", SN = "sn", SO = "so", SQ = "sq", SR = "sr", SS = "ss", ST = "st", SU = "su", SV = "sv", SW = "sw", TA = "ta",
            TE = "te", TG = "tg", TH = "th", TI = "ti", TK = "tk", TL = "tl", TN = "tn", TO = "to", TR = "tr", TS = "ts", TT = "tt", TW = "tw",
            TY = "ty", UG = "ug", UK = "uk", UR = "ur", UZ = "uz", VE = "ve", VI = "vi", VO = "vo", WA = "wa", WO = "wo", XH = "xh", YI = "yi",
            YO = "yo", ZA = "za", ZH = "zh", ZU = "zu";
    }

    /// <summary>Three letters, after the English name and after the language's own.</summary>
    public static class ISO6392
    {
        /// <summary>
        /// Some languages have two entries, such as GER and DEU, FRE and FRA, DUT and NLD or CHI
        /// and ZHO. Their strings differ, so a search for one misses a track that carries the
        /// other; LocalizationUtility therefore lists both forms of each fallback language. Some
        /// entries name no single language: MUL means several, UND an undetermined one, and ZXX no
        /// linguistic content. QAA_QTZ is a whole range for local use. Its name has an underscore
        /// because C# allows no hyphen there, and its value "qaa-qtz" doesn't equal a code from
        /// within the range, such as "qab".
        /// </summary>
        public const string
            AAR = "aar", ABK = "abk", ACE = "ace", ACH = "ach", ADA = "ada", ADY = "ady", AFA = "afa", AFH = "afh", AFR = "afr", AIN = "ain",
            AKA = "aka", AKK = "akk", ALB = "alb", ALE = "ale", ALG = "alg", ALT = "alt", AMH = "amh", ANG = "ang", ANP = "anp", APA = "apa",
            ARA = "ara", ARC = "arc", ARG = "arg", ARM = "arm", ARN = "arn", ARP = "arp", ART = "art", ARW = "arw", ASM = "asm", AST = "ast",
            ATH = "ath", AUS = "aus", AVA = "ava", AVE = "ave", AWA = "awa", AYM = "aym", AZE = "aze", BAD = "bad", BAI = "bai", BAK = "bak",
            BAL = "bal", BAM = "bam", BAN = "ban", BAQ = "baq", BAS = "bas", BAT = "bat", BEJ = "bej", BEL = "bel", BEM = "bem", BEN = "ben",
            BER = "ber", BHO = "bho", BIH = "bih", BIK = "bik", BIN = "bin", BIS = "bis", BLA = "bla", BNT = "bnt", BOD = "bod", BOS = "bos",
            BRA = "bra", BRE = "bre", BTK = "btk", BUA = "bua", BUG = "bug", BUL = "bul", BUR = "bur", BYN = "byn", CAD = "cad", CAI = "cai",
            CAR = "car", CAT = "cat", CAU = "cau", CEB = "ceb", CEL = "cel", CES = "ces", CHA = "cha", CHB = "chb", CHE = "che", CHG = "chg",
            CHI = "chi", CHK = "chk", CHM = "chm", CHN = "chn", CHO = "cho", CHP = "chp", CHR = "chr", CHU = "chu", CHV = "chv", CHY = "chy",
            CMC = "cmc", CNR = "cnr", COP = "cop", COR = "cor", COS = "cos", CPE = "cpe", CPF = "cpf", CPP = "cpp", CRE = "cre", CRH = "crh",
            CRP = "crp", CSB = "csb", CUS = "cus", CYM = "cym", CZE = "cze", DAK = "dak", DAN = "dan", DAR = "dar", DAY = "day", DEL = "del",
            DEN = "den", DEU = "deu", DGR = "dgr", DIN = "din", DIV = "div", DOI = "doi", DRA = "dra", DSB = "dsb", DUA = "dua", DUM = "dum",
            DUT = "dut", DYU = "dyu", DZO = "dzo", EFI = "efi", EGY = "egy", EKA = "eka", ELL = "ell", ELX = "elx", ENG = "eng", ENM = "enm",
            EPO = "epo", EST = "est", EUS = "eus", EWE = "ewe", EWO = "ewo", FAN = "fan", FAO = "fao", FAS = "fas", FAT = "fat", FIJ = "fij",
            FIL = "fil", FIN = "fin", FIU = "fiu", FON = "fon", FRA = "fra", FRE = "fre", FRM = "frm", FRO = "fro", FRR = "frr", FRS = "frs",
            FRY = "fry", FUL = "ful", FUR = "fur", GAA = "gaa", GAY = "gay", GBA = "gba", GEM = "gem", GEO = "geo", GER = "ger", GEZ = "gez",
            GIL = "gil", GLA = "gla", GLE = "gle", GLG = "glg", GLV = "glv", GMH = "gmh", GOH = "goh", GON = "gon", GOR = "gor", GOT = "got",
            GRB = "grb", GRC = "grc", GRE = "gre", GRN = "grn", GSW = "gsw", GUJ = "guj", GWI = "gwi", HAI = "hai", HAT = "hat", HAU = "hau",
            HAW = "haw", HEB = "heb", HER = "her", HIL = "hil", HIM = "him", HIN = "hin", HIT = "hit", HMN = "hmn", HMO = "hmo", HRV = "hrv",
            HSB = "hsb", HUN = "hun", HUP = "hup", HYE = "hye", IBA = "iba", IBO = "ibo", ICE = "ice", IDO = "ido", III = "iii", IJO = "ijo",
            IKU = "iku", ILE = "ile", ILO = "ilo", INA = "ina", INC = "inc", IND = "ind", INE = "ine", INH = "inh", IPK = "ipk", IRA = "ira",
            IRO = "iro", ISL = "isl", ITA = "ita", JAV = "jav", JBO = "jbo", JPN = "jpn", JPR = "jpr", JRB = "jrb", KAA = "kaa", KAB = "kab",
            KAC = "kac", KAL = "kal", KAM = "kam", KAN = "kan", KAR = "kar", KAS = "kas", KAT = "kat", KAU = "kau", KAW = "kaw", KAZ = "kaz",
            KBD = "kbd", KHA = "kha", KHI = "khi", KHM = "khm", KHO = "kho", KIK = "kik", KIN = "kin", KIR = "kir", KMB = "kmb", KOK = "kok",
            KOM = "kom", KON = "kon", KOR = "kor", KOS = "kos", KPE = "kpe", KRC = "krc", KRL = "krl", KRO = "kro", KRU = "kru", KUA = "kua",
            KUM = "kum", KUR = "kur", KUT = "kut", LAD = "lad", LAH = "lah", LAM = "lam", LAO = "lao", LAT = "lat", LAV = "lav", LEZ = "lez",
            LIM = "lim", LIN = "lin", LIT = "lit", LOL = "lol", LOZ = "loz", LTZ = "ltz", LUA = "lua", LUB = "lub", LUG = "lug", LUI = "lui",
            LUN = "lun", LUO = "luo", LUS = "lus", MAC = "mac", MAD = "mad", MAG = "mag", MAH = "mah", MAI = "mai", MAK = "mak", MAL = "mal",
            MAN = "man", MAO = "mao", MAP = "map", MAR = "mar", MAS = "mas", MAY = "may", MDF = "mdf", MDR = "mdr", MEN = "men", MGA = "mga",
            MIC = "mic", MIN = "min", MIS = "mis", MKD = "mkd", MKH = "mkh", MLG = "mlg", MLT = "mlt", MNC = "mnc", MNI = "mni", MNO = "mno",
            MOH = "moh", MON = "mon", MOS = "mos", MRI = "mri", MSA = "msa", MUL = "mul", MUN = "mun", MUS = "mus", MWL = "mwl", MWR = "mwr",
            MYA = "mya", MYN = "myn", MYV = "myv", NAH = "nah", NAI = "nai", NAP = "nap", NAU = "nau", NAV = "nav", NBL = "nbl", NDE = "nde",
            NDO = "ndo", NDS = "nds", NEP = "nep", NEW = "new", NIA = "nia", NIC = "nic", NIU = "niu", NLD = "nld", NNO = "nno", NOB = "nob",
            NOG = "nog", NON = "non", NOR = "nor", NQO = "nqo", NSO = "nso", NUB = "nub", NWC = "nwc", NYA = "nya", NYM = "nym", NYN = "nyn",
            NYO = "nyo", NZI = "nzi", OCI = "oci", OJI = "oji", ORI = "ori", ORM = "orm", OSA = "osa", OSS = "oss", OTA = "ota", OTO = "oto",
            PAA = "paa", PAG = "pag", PAL = "pal", PAM = "pam", PAN = "pan", PAP = "pap", PAU = "pau", PEO = "peo", PER = "per", PHI = "phi",
            PHN = "phn", PLI = "pli", POL = "pol", PON = "pon", POR = "por", PRA = "pra", PRO = "pro", PUS = "pus", QAA_QTZ = "qaa-qtz", QUE = "que",
            RAJ = "raj", RAP = "rap", RAR = "rar", ROA = "roa", ROH = "roh", ROM = "rom", RON = "ron", RUM = "rum", RUN = "run", RUP = "rup",
            RUS = "rus", SAD = "sad", SAG = "sag", SAH = "sah", SAI = "sai", SAL = "sal", SAM = "sam", SAN = "san", SAS = "sas", SAT = "sat",
            SCN = "scn", SCO = "sco", SEL = "sel", SEM = "sem", SGA = "sga", SGN = "sgn", SHN = "shn", SID = "sid", SIN = "sin", SIO = "sio",
            SIT = "sit", SLA = "sla", SLK = "slk", SLO = "slo", SLV = "slv", SMA = "sma", SME = "sme", SMI = "smi", SMJ = "smj", SMN = "smn",
            SMO = "smo", SMS = "sms", SNA = "sna", SND = "snd", SNK = "snk", SOG = "sog", SOM = "som", SON = "son", SOT = "sot", SPA = "spa",
            SQI = "sqi", SRD = "srd", SRN = "srn", SRP = "srp", SRR = "srr", SSA = "ssa", SSW = "ssw", SUK = "suk", SUN = "sun", SUS = "sus",
            SUX = "sux", SWA = "swa", SWE = "swe", SYC = "syc", SYR = "syr", TAH = "tah", TAI = "tai", TAM = "tam", TAT = "tat", TEL = "tel",
            TEM = "tem", TER = "ter", TET = "tet", TGK = "tgk", TGL = "tgl", THA = "tha", TIB = "tib", TIG = "tig", TIR = "tir", TIV = "tiv",
            TKL = "tkl", TLH = "tlh", TLI = "tli", TMH = "tmh", TOG = "tog", TON = "ton", TPI = "tpi", TSI = "tsi", TSN = "tsn", TSO = "tso",
            TUK = "tuk", TUM = "tum", TUP = "tup", TUR = "tur", TUT = "tut", TVL = "tvl", TWI = "twi", TYV = "tyv", UDM = "udm", UGA = "uga",
            UIG = "uig", UKR = "ukr", UMB = "umb", UND = "und", URD = "urd", UZB = "uzb", VAI = "vai", VEN = "ven", VIE = "vie", VOL = "vol",
            VOT = "vot", WAK = "wak", WAL = "wal", WAR = "war", WAS = "was", WEL = "wel", WEN = "wen", WLN = "wln", WOL = "wol", XAL = "xal",
            XHO = "xho", YAO = "yao", YAP = "yap", YID = "yid", YOR = "yor", YPK = "ypk", ZAP = "zap", ZBL = "zbl", ZEN = "zen", ZGH = "zgh",
            ZHA = "zha", ZHO = "zho", ZND = "znd", ZUL = "zul", ZUN = "zun", ZXX = "zxx", ZZA = "zza";
    }
}
