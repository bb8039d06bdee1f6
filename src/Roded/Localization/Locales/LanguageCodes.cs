/*
 * Lists the language codes as enums, whose member names are the data: Code turns text into a
 * member and a member back into text by name. Language keeps one field for each of the three
 * lists, and a field that is None counts as not known. Locale.Parse reads languages from the
 * two-letter list only, while the other two serve languages that come from code or from the
 * reference data.
 */
namespace Roded.Localization.Locales;

/// <summary>The published codes of languages.</summary>
public static class LanguageCodes
{
    /// <summary>
    /// The outer class keeps this Alpha2 apart from the one for regions: AR is Arabic here and
    /// Argentina there.
    /// </summary>
    public static class ISO6391
    {
        /// <summary>Two letters.</summary>
        public enum Alpha2
        {
            /// <summary>
            /// Has to stay first. Its value 0 is what default gives, and Language and Code take
            /// that for no code; the text "none" isn't read as a language either.
            /// </summary>
            None,
            /// <summary>
            /// The values are only positions, AA = 1, AB = 2 and so on. A member put in between
            /// shifts those after it, which matters to anything that stores the number instead of
            /// the name.
            /// </summary>
            AA, AB, AE, AF, AK, AM, AN, AR, AS, AV, AY, AZ, BA, BE, BG, BH, BI, BM, BN, BO, BR, BS, CA, CE, CH, CO, CR, CS, CU, CV, CY, DA,
            DE, DV, DZ, EE, EL, EN, EO, ES, ET, EU, FA, FF, FI, FJ, FO, FR, FY, GA, GD, GL, GN, GU, GV, HA, HE, HI, HO, HR, HT, HU, HY, HZ,
            IA, ID, IE, IG, II, IK, IO, IS, IT, IU, JA, JV, KA, KG, KI, KJ, KK, KL, KM, KN, KO, KR, KS, KU, KV, KW, KY, LA, LB, LG, LI, LN,
            LO, LT, LU, LV, MG, MH, MI, MK, ML, MN, MR, MS, MT, MY, NA, NB, ND, NE, NG, NL, NN, NO, NR, NV, NY, OC, OJ, OM, OR, OS, PA, PI,
            PL, PS, PT, QU, RM, RN, RO, RU, RW, SA, SC, SD, SE, SG, SI, SK, SL, SM, SN, SO, SQ, SR, SS, ST, SU, SV, SW, TA, TE, TG, TH, TI,
            TK, TL, TN, TO, TR, TS, TT, TW, TY, UG, UK, UR, UZ, VE, VI, VO, WA, WO, XH, YI, YO, ZA, ZH, ZU,
        }
    }

    /// <summary>
    /// Alpha3B is the wide list; Alpha3T has just the languages with a second three-letter code,
    /// such as GER and DEU for German.
    /// </summary>
    public static class ISO6392
    {
        /// <summary>Three letters, after the English name.</summary>
        public enum Alpha3B
        {
            None,
            /// <summary>
            /// A language without two letters gets its tag from here: FIL gives "fil". Locale.Parse
            /// doesn't read that tag back, as it looks for two letters.
            /// </summary>
            AAR, ABK, ACE, ACH, ADA, ADY, AFA, AFH, AFR, AIN, AKA, AKK, ALB, ALE, ALG, ALT, AMH, ANG, ANP, APA, ARA, ARC, ARG, ARM, ARN,
            ARP, ART, ARW, ASM, AST, ATH, AUS, AVA, AVE, AWA, AYM, AZE, BAD, BAI, BAK, BAL, BAM, BAN, BAQ, BAS, BAT, BEJ, BEL, BEM, BEN,
            BER, BHO, BIH, BIK, BIN, BIS, BLA, BNT, BOS, BRA, BRE, BTK, BUA, BUG, BUL, BUR, BYN, CAD, CAI, CAR, CAT, CAU, CEB, CEL, CHA,
            CHB, CHE, CHG, CHI, CHK, CHM, CHN, CHO, CHP, CHR, CHU, CHV, CHY, CMC, CNR, COP, COR, COS, CPE, CPF, CPP, CRE, CRH, CRP, CSB,
            CUS, CZE, DAK, DAN, DAR, DAY, DEL, DEN, DGR, DIN, DIV, DOI, DRA, DSB, DUA, DUM, DUT, DYU, DZO, EFI, EGY, EKA, ELX, ENG, ENM,
            EPO, EST, EWE, EWO, FAN, FAO, FAT, FIJ, FIL, FIN, FIU, FON, FRE, FRM, FRO, FRR, FRS, FRY, FUL, FUR, GAA, GAY, GBA, GEM, GEO,
            GER, GEZ, GIL, GLA, GLE, GLG, GLV, GMH, GOH, GON, GOR, GOT, GRB, GRC, GRE, GRN, GSW, GUJ, GWI, HAI, HAT, HAU, HAW, HEB, HER,
            HIL, HIM, HIN, HIT, HMN, HMO, HRV, HSB, HUN, HUP, IBA, IBO, ICE, IDO, III, IJO, IKU, ILE, ILO, INA, INC, IND, INE, INH, IPK,
            IRA, IRO, ITA, JAV, JBO, JPN, JPR, JRB, KAA, KAB, KAC, KAL, KAM, KAN, KAR, KAS, KAU, KAW, KAZ, KBD, KHA, KHI, KHM, KHO, KIK,
            KIN, KIR, KMB, KOK, KOM, KON, KOR, KOS, KPE, KRC, KRL, KRO, KRU, KUA, KUM, KUR, KUT, LAD, LAH, LAM, LAO, LAT, LAV, LEZ, LIM,
            LIN, LIT, LOL, LOZ, LTZ, LUA, LUB, LUG, LUI, LUN, LUO, LUS, MAC, MAD, MAG, MAH, MAI, MAK, MAL, MAN, MAO, MAP, MAR, MAS, MAY,
            MDF, MDR, MEN, MGA, MIC, MIN, MIS, MKH, MLG, MLT, MNC, MNI, MNO, MOH, MON, MOS, MUL, MUN, MUS, MWL, MWR, MYN, MYV, NAH, NAI,
            NAP, NAU, NAV, NBL, NDE, NDO, NDS, NEP, NEW, NIA, NIC, NIU, NNO, NOB, NOG, NON, NOR, NQO, NSO, NUB, NWC, NYA, NYM, NYN, NYO,
            NZI, OCI, OJI, ORI, ORM, OSA, OSS, OTA, OTO, PAA, PAG, PAL, PAM, PAN, PAP, PAU, PEO, PER, PHI, PHN, PLI, POL, PON, POR, PRA,
            PRO, PUS, QAA_QTZ, QUE, RAJ, RAP, RAR, ROA, ROH, ROM, RUM, RUN, RUP, RUS, SAD, SAG, SAH, SAI, SAL, SAM, SAN, SAS, SAT, SCN, SCO,
            SEL, SEM, SGA, SGN, SHN, SID, SIN, SIO, SIT, SLA, SLO, SLV, SMA, SME, SMI, SMJ, SMN, SMO, SMS, SNA, SND, SNK, SOG, SOM, SON,
            SOT, SPA, SRD, SRN, SRP, SRR, SSA, SSW, SUK, SUN, SUS, SUX, SWA, SWE, SYC, SYR, TAH, TAI, TAM, TAT, TEL, TEM, TER, TET, TGK,
            TGL, THA, TIB, TIG, TIR, TIV, TKL, TLH, TLI, TMH, TOG, TON, TPI, TSI, TSN, TSO, TUK, TUM, TUP, TUR, TUT, TVL, TWI, TYV, UDM,
            UGA, UIG, UKR, UMB, UND, URD, UZB, VAI, VEN, VIE, VOL, VOT, WAK, WAL, WAR, WAS, WEL, WEN, WLN, WOL, XAL, XHO, YAO, YAP, YID,
            YOR, YPK, ZAP, ZBL, ZEN, ZGH, ZHA, ZND, ZUL, ZUN, ZXX, ZZA,
        }

        /// <summary>Three letters after the language's own name, where they differ.</summary>
        public enum Alpha3T
        {
            /// <summary>
            /// The usual case, not an error: English has ENG in Alpha3B and nothing here.
            /// Language.Equals skips unset codes, so two languages don't match because both lack
            /// this one.
            /// </summary>
            None,
            BOD, CES, CYM, DEU, ELL, EUS, FAS, FRA, HYE, ISL, KAT, MKD, MRI, MSA, MYA, NLD, RON, SLK, SQI, ZHO,
        }
    }
}
