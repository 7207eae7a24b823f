// The numbers under which incidents report tables and files.
//
// Loaders write the name: report_unreadable("SYSOPT"). Most functions that report a table
// take the name itself. A name that is not in the list does not compile.
#pragma once

#include <algorithm>
#include <functional>
#include <string_view>

// Ties the name of a table or file to the number that an incident carries, and settles names given
// in the source while the program is compiled. find_table_number searches numbered_tables,
// table_number turns a failed search into a compile error, and reported_table lets one parameter
// take either a number or a literal name. A name thus passes from the call through the consteval
// constructor to table_number and leaves as a plain int, with no search left for run time. A
// direct call of find_table_number may still run then, and reports a failure by its result
// instead.
struct numbered_table {
    // Has to be greater than the number of the entry before it, and to fit a short, or the braces
    // refuse it. Gaps are allowed: 13 is followed by 15.
    short number;
    // Compared whole and with its case, so it has to be spelt exactly as in the calls: "NPD" finds
    // 331, not the 257 of "NPD_SELECTOR".
    std::string_view name;
    // The default lets an entry with a single name leave it out. Where it is given, both names
    // lead to one number: "TONA" and "TONELNK" both give 60.
    std::string_view other_name = {};  // under which loaders report it too; never printed
};

// Ordered by number. A number that is there already does not compile.
inline constexpr numbered_table numbered_tables[] = {
    // clang-format off
    {11, "TYPNBAB"}, {12, "TBZONOAB"}, {13, "TABCATCON"}, {15, "CLASEXP"}, {16, "TABGPBX"}, {18, "TABNUMAF"},
    {19, "TABALARM"}, {20, "TABJONC"}, {21, "TABPROTO"}, {22, "PROTOCOLE"}, {23, "TABKPASS"},
    {24, "TABSETUP"}, {25, "TABFMODEM"}, {26, "TABJMODEM"}, {27, "POSTE"}, {28, "TABACC"}, {30, "ASSEXT"},
    {31, "TABACHDE"}, {32, "GROUPHOT"}, {33, "CTFRAIS"}, {38, "TABLOGON"}, {40, "KEYBOARD"}, {42, "REPERT"},
    {45, "TABSUPF"}, {46, "TABDATA"}, {47, "TRK_GRP"}, {48, "TRK_GRP_OVW"}, {49, "INTERPH"}, {52, "TABGTNA"},
    {53, "TABGACC"}, {54, "TABCATJR"}, {57, "HARDCONF"}, {58, "USCONFIG"}, {60, "TONA", "TONELNK"},
    {61, "FLOWCTRL"}, {62, "TABINP"}, {63, "TABOUTP"}, {64, "TABRAL"}, {65, "S0BUS"}, {67, "TABDATAPT"},
    {68, "TABGUNNER"}, {69, "ABX25PROF", "TABX25PROF"}, {70, "GACC"}, {71, "AFSUPACC"}, {72, "GUIDAR"},
    {73, "TABCATR2"}, {74, "TABPKTHD"}, {75, "ABX25PRFX", "TABX25PRFX"}, {77, "TABV120"},
    {78, "TABDAPPLI"}, {79, "TABLINK"}, {80, "OAILEAVE"}, {81, "TABTMDATA"}, {82, "OAIAAGM"},
    {83, "OAIPREDEC"}, {84, "OAIGLOBAL"}, {85, "OAIATTRIB"}, {86, "OAIRIGHT"}, {87, "OAITREE"},
    {88, "OAIACCESS"}, {89, "OAISTAT"}, {92, "DAHOURS"}, {93, "DACHGSC"}, {94, "DACHGSCT"}, {95, "DAAREAS"},
    {96, "PPRG_MSG"}, {97, "STN_GACC"}, {99, "ACCES"}, {100, "OCTEL"}, {101, "TAXFNCL.dat"}, {103, "ATT_GRP"},
    {104, "ATT_KEY"}, {105, "ENTBASCUL"}, {112, "ENTITY"}, {113, "RACK"}, {114, "YDL_STORE"},
    {115, "YDL_DATA"}, {116, "DIFF_GRP"}, {117, "ADT"}, {122, "ATTENDANT"}, {123, "PHONEB"}, {125, "NNPRFX"},
    {126, "ENTBASCUL2", "ENTBASCU2"}, {127, "X31DESC"}, {130, "NTTABV"}, {131, "CDT"},
    {133, "CORDLESS"}, {134, "V_GUIDE"}, {135, "HVKPRG"}, {136, "X25CUG"}, {137, "X25GAT"}, {138, "X25PVC"},
    {140, "TABGFU"}, {144, "TABCEI"}, {153, "CPLDEF"}, {154, "CPLDYN"}, {156, "NETPRFX"},
    {157, "TunParams.mao"}, {158, "TABMEVO"}, {160, "ROBINET"}, {173, "PIN"}, {181, "TAB_PIL"},
    {182, "TAB_PR_DI"}, {183, "TAB_PR_GU"}, {184, "TAB_RG"}, {185, "TAB_PG"}, {186, "TAB_PGAG"},
    {187, "TAB_PGRE"}, {188, "TAB_PGFO"}, {189, "TAB_PGVG"}, {190, "TAB_SR_ST"}, {191, "TAB_SR_DI"},
    {192, "TAB_AGENT"}, {193, "DACAL"}, {194, "DATKGP"}, {195, "DANWD"}, {207, "X25DID"}, {208, "X25CMD"},
    {210, "ATMSYST"}, {211, "ATMTRAF"}, {212, "ATMPORT"}, {213, "ATMPPCX"}, {214, "ATMRCNX"},
    {215, "ATMLCNX"}, {216, "ATMPADR"}, {220, "ATMPORTE1"}, {225, "SMLOC"}, {226, "HYBRIDBUS"},
    {227, "X25NET"}, {229, "TAB_PGRT"}, {231, "STATION"}, {234, "TAB_WTD"}, {236, "VIRTACC"},
    {238, "BROADCAST"}, {239, "OBSTRAF"}, {241, "X25IADDR"}, {242, "X25PADDR"}, {243, "TRKG_LIM"},
    {244, "ARSCAL"}, {245, "ARSSCH"}, {246, "ARSSCHDAY"}, {248, "ARSTTS"}, {249, "ARSRL"}, {250, "ARSRLS"},
    {251, "ARSRLQ"}, {253, "ARSSRLS"}, {256, "NTTSEL"}, {257, "NPD_SELECTOR", "NPDSEL"},
    {258, "CATACC"}, {259, "CATPUB"}, {260, "CATBUS"}, {261, "CATPRIV"}, {262, "CATNET2"}, {263, "CATTRKG"},
    {264, "CATSIO"}, {265, "TFIXACC"}, {266, "SETGPBX"}, {267, "TABINCFG"}, {268, "FILTER"}, {270, "SS7PRG"},
    {271, "SYSOPT"}, {272, "X25ADD"}, {273, "option.init"}, {274, "version.txt"}, {276, "DONGES.dat"},
    {279, "TEMPOS"}, {280, "REVEIL.dat"}, {282, "DONVOLR.dat"}, {284, "SITACC.dat"}, {285, "DONHOT.dat"},
    {289, "OAIGLOBAL.dat"}, {290, "V24_CONFIG.dat"}, {291, "AUTDIG.dat"}, {292, "config.mao"},
    {293, "TRCHHOT.dat"}, {296, "TunParams.mao"}, {297, "X25SYS.dat"}, {299, "AUDIOPAR.dat"},
    {300, "ANABOARD.dat"}, {307, "FORFHOT.dat"}, {308, "DTOPAR.dat"}, {310, "CPLCONF.dat"},
    {312, "IPNodes.mao"}, {313, "AGATT"}, {316, "PILSTAT"}, {318, "X25APP"}, {319, "PILSTATE"},
    {320, "CLEDFIL"}, {321, "CLEDFILTE"}, {322, "CLERFIL"}, {323, "OKW"}, {324, "TAB_DECT"}, {325, "OXQ_SYS"},
    {326, "PARI"}, {327, "OKW_SYS"}, {328, "CARRIER"}, {329, "ECHO"}, {330, "PRVCLPRF"}, {331, "NPD"},
    {332, "B3PUB"}, {333, "B3MAP"}, {334, "B3MAPI"}, {335, "SUBSPN"}, {336, "DIDNAME"}, {337, "DIDTRAD"},
    {338, "DIDNODE"}, {352, "ACUSER"}, {353, "URIGHT"}, {354, "LISTUSER"}, {358, "TABL2PROF"},
    {364, "RALBIT"}, {366, "TABSIGR2"}, {369, "NBABIP"}, {370, "DYNAGAIN"}, {371, "DSPPAR"}, {372, "ATMACC"},
    {373, "Q_RXA"}, {374, "Q_ZF"}, {375, "Q_RF"}, {376, "Q_XF"}, {377, "Q_BFIR"}, {378, "Q_BIIR"},
    {380, "QUALIP"}, {381, "CSTA"}, {382, "TAJU_CPL"}, {383, "TAJU_CHN"}, {384, "HOTFOCL"}, {385, "ZENA_LNK"},
    {386, "VMTMPLD"}, {387, "VMTMPLO"}, {388, "INTACT"}, {389, "FUNCPROF"}, {390, "CLIPTIM"},
    {396, "FLSHVGLNG"}, {401, "table_diffusion"}, {402, "RFP"}, {403, "AUDIODECT"}, {404, "REVLIST.dat"},
    {405, "HOTSTAT"}, {407, "SKILLDOM"}, {408, "SKILL"}, {409, "SKILLOPE"}, {410, "CALLPROF"},
    {411, "CALLPROFS"}, {418, "LANGGUIDE"}, {419, "TAB_IPP"}, {420, "CLCNCTNN"}, {421, "CLCNCTN"},
    {422, "QOSCAT"}, {423, "ETHERPAR"}, {424, "DFNACC"}, {426, "EMER"}, {427, "EMERLIST"}, {430, "SNMPAPP"},
    {431, "SNMPAPPS"}, {432, "ATMADDR"}, {433, "SNMPSUP"}, {434, "CFNLIST"}, {435, "CFNGROUP"},
    {436, "ADRFICT"}, {438, "WIZPAR"}, {440, "SUPERV"}, {441, "IPDOMAIN"}, {442, "IPDOMADDR"},
    {443, "SYSSTROPT"}, {444, "NICERCD"}, {446, "VGMESPOS"}, {447, "CCDCOM"}, {451, "table_yrd_user"},
    {452, "YRDLIST"}, {453, "YRDPROFIL"}, {454, "SUBPROFIL"}, {455, "MODCONF"}, {456, "YRDSERV"},
    {457, "YRDSERVL"}, {458, "CCDN"}, {459, "GATEKEEPER"}, {460, "CAMPUS"}, {461, "LST164GK"},
    {462, "NUE164GK"}, {463, "MGVGIDLG"}, {465, "JOINCALL"}, {469, "SIPDICT"}, {470, "SIPAUTH"},
    {471, "SIPGWSYST"}, {472, "LDAPDIR"}, {473, "VG_DIGIT"}, {474, "CNXCLU"}, {475, "COUNTCOD"},
    {476, "SIGLBCK"}, {477, "SIPREG"}, {478, "SIPROXY"}, {479, "SIPEXTGW"}, {480, "WTD_GUIDE"},
    {481, "TABIP"}, {483, "HO_PARAM"}, {484, "DXOAPP"}, {485, "DXOLOG"}, {486, "DXOACT"},
    {487, "REMOTE_EXTENSION"}, {488, "REMOTE_EXT_PARAM"}, {489, "QUARIPAD"}, {490, "TRUSTIPAD"},
    {491, "RESAPPACC"}, {492, "COSAPPLI"}, {493, "QEV_PARAM"}, {494, "COSINTAPP"}, {496, "COSPHONE"},
    {497, "qev_diff"}, {498, "AUDIOQEV1"}, {499, "AUDIOQEV2"}, {502, "CRYPGEN"}, {503, "CRYPADDR"},
    {507, "IPLUMEN"}, {508, "LANGCOMP"}, {509, "SCSGEN"}, {510, "SCSADDR"}, {511, "VIPACC"}, {512, "RIPLOG"},
    {513, "GRINDU_PARAM"}, {514, "GRINDUCOS"}, {515, "SIP_SURVI"}, {516, "TAJUGW"}, {517, "ERSIPCH"},
    {518, "ERCHSIP"}, {520, "CACSERVE"}, {522, "PICKUP"}, {523, "TABTRAD"}, {524, "TABSUFF"}, {525, "DISCR"},
    {526, "DISCRNAME"}, {527, "TABRISO"}, {528, "TABJUSTIF"}, {529, "AUTHCODE"}, {530, "X25ACC"},
    {531, "CBTRANS"}, {532, "CBTRCNT"}, {533, "DIDNET"}, {534, "VPNLINK"}, {535, "VPNCANAL"},
    {536, "SUBSDATE"}, {537, "DATADATE"}, {538, "X25DATE"}, {539, "SUFFDATE"}, {540, "EVENDATE"},
    {541, "PHBDATE"}, {542, "RTABLE"}, {543, "FREERGL"}, {544, "KEYBDREM"}, {545, "ACTGRSC"},
    {546, "LANGOPE"}, {547, "ATMLECS"}, {548, "ATMELAN"}, {549, "ATMEFILT"}, {550, "NETNODE"},
    {551, "INCSUPER"}, {552, "ARSTT"}, {553, "ARSSRL"}, {554, "UTAM"}, {555, "TRANSLATE"}, {556, "SETPROFIL"},
    {557, "CUST_ACR"}, {558, "WBLIST"}, {559, "WBLISTAG"}, {560, "CLFILT"}, {561, "CLFILTSK"},
    {562, "WIZRNG"}, {563, "EMB_AA"}, {564, "EMB_AAE"}, {565, "EMB_AAM"}, {566, "EMB_COS"}, {567, "EMB_SYS"},
    {568, "EMB_SYSL"}, {569, "EMB_VPIM"}, {570, "AG_NETW"}, {571, "CRYPBOX"}, {572, "CRYPPROT"},
    {573, "CRYPAPPL"}, {574, "EXTMGT"}, {575, "ATM.cfg"}, {576, "ATM_Icr.cfg"}, {577, "ATM_ICL.cfg"},
    {578, "pnnid.conf"},
    // clang-format on
};

// Tables that have no name: incidents report them by their number.
inline constexpr short nameless_tables[] = {249, 276, 280, 284, 285, 293, 307, 404};

// adjacent_find stops at the first neighbours of which the left number is greater than or equal to
// the right one, so reaching the end proves that the numbers strictly climb. Looking at neighbours
// is enough, because a number used twice far apart would need a step down somewhere between. A
// second 13 after 13 fails as 13 >= 13, and a 575 added after 578 fails as 578 >= 575. Only the
// numbers are compared; a name that stands twice passes.
static_assert(std::ranges::adjacent_find(numbered_tables, std::ranges::greater_equal(),
                                         &numbered_table::number) == std::ranges::end(numbered_tables),
              "a number of numbered_tables is used twice, or out of order");

// Cannot be taken for a table, since the list begins at 11 and only climbs from there.
constexpr int no_table_number = -1;
// Being constexpr, it serves table_number during compilation and also a caller whose name is known
// only at run time, who then has to test for no_table_number.
constexpr int find_table_number(std::string_view name) {
    // The search goes from the front and does not rely on the order of the numbers. The first
    // match wins, so a name that stands twice gives its lower number: "TunParams.mao" is listed
    // under 157 and 296 and gives 157, while 296 has to be passed as a number.
    for (const numbered_table &table : numbered_tables)
        if (table.name == name || table.other_name == name) return table.number;
    return no_table_number;
}

// With constexpr instead of consteval, a wrong name could slip through to run time and throw
// there.
consteval int table_number(std::string_view name) {
    // An evaluation that reaches a throw is not a constant expression, so the compiler rejects the
    // call, and the text is there to be read in its message. Nothing is thrown at run time.
    // Searching twice costs compile time only.
    if (find_table_number(name) == no_table_number) throw "no such table: add it to numbered_tables";
    return find_table_number(name);
}

// A table as an incident names it: a number, or a name in the source.
struct reported_table {
    // By now a name is gone: whoever reads this cannot tell whether the caller wrote 271 or
    // "SYSOPT".
    int number;
    // Not explicit, so that a call can pass a bare number. The number is not compared with the
    // list, which lets the nameless tables through, and also numbers known only at run time.
    constexpr reported_table(int number) : number(number) {}
    // Converts a literal at the call itself, so "SYSOPT" arrives as 271. The pointer has to be a
    // compile-time constant; a name held in a variable at run time does not compile here.
    consteval reported_table(const char *name) : number(table_number(name)) {}
};
