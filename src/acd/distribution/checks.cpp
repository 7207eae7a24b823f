#include "acd/distribution/checks.h"

#include "acd/numbers.h"
#include "acd/operator_kinds.h"
#include "base/is_one_of.h"
#include "check/country_tables.h"
#include "translator/abbreviated_resolution.h"
#include "translator/number_classes.h"
#include "translator/translators.h"
#include "trunks/abbreviated_numbers.h"

namespace {

// What a skill needs beside being active.
enum skill_needs { needs_nothing, needs_media_1, needs_media_2, needs_outgoing_calls };

int needs_of(int skill) {
    return value_of(skill,
                    {{{skill_email, skill_email_too}, needs_media_1},
                     {{skill_chat, skill_cobrowsing}, needs_media_2},
                     {{skill_callback_voip, skill_callback_audio}, needs_outgoing_calls}},
                    needs_nothing);
}

bool is_active(int nulog, int skill) {
    const SkillAgBox *box = agent_data(nulog).skills.Get(skill);
    return box == nullptr ? skill == skill_by_default : box->activation != 0;
}

int half_byte_of(char digit) {
    if (isAbrevDigit(digit)) return digit - '0';
    if (digit >= 'A' && digit <= 'D') return digit - 'A' + 10;
    return digit == '#' ? 15 : 14;
}

}  // namespace

bool ACD_IsAPilotNetworkPfx(const BTYRQ_abpqmcdu_TA1D &number, BTYRQ_abpqmcdu_TA1D *network_number) {
    const std::string dialled = conv_mcdu_en_char(number);
    std::string final;
    const c_Tsl_Tsl_Status status = DepackNumAbr(dialled.c_str(), final);
    if (!mcdu_network(status)) return false;
    if (network_number != nullptr && final == dialled) *network_number = number;
    return status.ext3 == remote_pilot;
}

bool ACD_CheckWtdAdd(const char *number) {
    if (*number == '\0') return true;
    const c_Tsl_Tsl_Status status = Tsl->Tsl_CH_Number(number, 1);
    return mcdu_auto_att(status) ||
           (mcdu_pg(status) && ACD_TypeProcGroup(status.info, pg_waiting_voice_servers));
}

bool AbvNumDef(int zone, int entry) {
    return tabtrnab.contains(zone) && tabtrnab[zone].index_deb >= 0 && tabtrnab[zone].nbr_noab >= 1 &&
           entry >= dir_area_min() && entry <= dir_area_max();
}

bool guide_synchro(t_dynvg_st status) { return is_one_of(static_cast<int>(status), {0, 2, 3, 4, 5}); }
bool guide_synchro(int guide) {
    return guide_tbl.contains(guide) && guide_synchro(t_dynvg_st{guide_tbl[guide].type});
}

bool ACD_GuideDynWQ(int guide) {
    constexpr int position_guide = 518;
    return guide == position_guide && guide_tbl[guide].type == dynamic_guide &&
           guide_tbl[guide].dyn_guide == tells_position;
}

bool ACD_GuideDynWQAutorise(int guide, int rg) {
    return ACD_GuideDynWQ(guide) && ACD_RgGroupType(rg) == rg_waiting_queue;
}

bool ACD_ACRIsSkillActivatedForMono(int nulog, int skill) {
    if (!is_active(nulog, skill)) return false;
    const typ_spe_ag &agent = agent_data(nulog);
    switch (needs_of(skill)) {
        case needs_media_1:
            return agent.acr_media1;
        case needs_media_2:
            return agent.acr_media2;
        case needs_outgoing_calls:
            return agent.acr_media2 && calls_out_through_pilot(nulog);
        default:
            return true;
    }
}

bool ACD_ACRIsSkillActivatedForMmcdu(int nulog, int skill) {
    return needs_of(skill) == needs_nothing && is_active(nulog, skill);
}

bool ACD_ACRIsSkillActivated(int nulog, int skill) {
    if (!ACD_IsOperatorISM(nulog)) return false;
    return ptdopost[nulog]->zd.postmultil ? ACD_ACRIsSkillActivatedForMmcdu(nulog, skill)
                                          : ACD_ACRIsSkillActivatedForMono(nulog, skill);
}

void compressNum(std::string_view number, std::string *out) {
    *out += static_cast<char>(number.size());
    for (std::size_t i = 0; i < number.size(); i += 2) {
        const int low = i + 1 < number.size() ? half_byte_of(number[i + 1]) : 0;
        *out += static_cast<char>(half_byte_of(number[i]) << 4 | low);
    }
}
