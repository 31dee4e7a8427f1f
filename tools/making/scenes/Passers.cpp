#include "Passers.h"

namespace making {

namespace {

struct Passer {
    std::string_view Name, Words;
};
const Passer kPassers[] = {
    // Colleagues.
    {"boss",
     "sex:m age:mid face:jowl build:fat hair:combover/#4c4654 eyes:happy brows:bushy/#4c4654 mouth:grin beard:moustache/#4c4654 "
     "top:suit/brown/gold legs:plain/brown shoes:plain/black"},
    {"chief",
     "sex:m face:long build:thin hair:slick/ink eyes:stern/brown brows:straight mouth:flat glasses:square/black top:suit/navy/wine "
     "legs:plain/navy shoes:plain/black"},
    {"fen",
     "sex:f age:mid face:round build:stout hair:perm/#5a4038 eyes:happy brows:soft mouth:smile glasses:half/gold top:cardigan/rose/white "
     "legs:skirt/wine shoes:plain/brown"},
    {"clerk",
     "sex:m face:oval hair:side/#3a2a30 eyes:big/#7a4a2a brows:worried mouth:oh top:tie/white/blue legs:plain/charcoal shoes:plain/black"},
    {"girl",
     "sex:f face:heart hair:bob/#5a3a2a eyes:big/#4a8a6a brows:soft mouth:smile top:blouse/white/coral legs:skirt/teal shoes:heels/teal"},
    {"youth",
     "sex:m size:small face:round build:boy hair:spiky/#4a3a30 eyes:big/brown brows:worried mouth:grin top:shirt/yellow/white "
     "legs:plain/denim shoes:sneakers/red/white"},
    {"uncle",
     "sex:m age:old face:long build:thin hair:balding/silver eyes:happy brows:bushy/silver mouth:smile top:kungfu/grey/white "
     "legs:wide/black/white shoes:cloth/black"},
    {"salesman",
     "sex:m face:oval hair:pompadour/ink eyes:bright/brown brows:arched mouth:laugh top:suit/orange/yellow legs:plain/orange "
     "shoes:plain/brown prop:roll/crimson/gold"},
    {"guest",
     "sex:m age:mid face:square hair:crop/#5a4038 eyes:calm/brown brows:bold mouth:smirk top:blazer/olive/tan legs:plain/tan "
     "shoes:plain/brown"},
    // People of the street.
    {"worker",
     "sex:m face:square skin:tan build:strong hair:buzz/ink eyes:bright/brown brows:bold mouth:grin hat:helmet/yellow top:singlet/white "
     "legs:plain/denim shoes:boots/brown"},
    {"landlady",
     "sex:f age:mid face:jowl build:fat hair:perm/#6a3a2a eyes:stern/brown brows:angry mouth:flat top:gown/purple/gold "
     "legs:wide/purple/gold shoes:sandals/wine prop:fan/tan"},
    {"mother",
     "sex:f age:mid face:oval build:woman hair:bun/#5c5460 eyes:calm/brown brows:worried mouth:smile top:cardigan/teal/cream "
     "legs:skirt/charcoal shoes:cloth/black"},
    {"granny",
     "sex:f size:small age:old face:round hair:bun/silver eyes:happy brows:soft mouth:laugh top:kungfu/wine/gold legs:wide/black/white "
     "shoes:cloth/black"},
    {"vendor",
     "sex:m age:mid face:round skin:tan build:stout hair:crop/#4a3a30 eyes:happy brows:bold mouth:grin top:tee/white/red legs:shorts/brown "
     "shoes:sandals/brown over:apron/jade/gold"},
    {"cook",
     "sex:m face:jowl build:big hair:buzz/ink eyes:happy brows:bold mouth:laugh hat:chef/white top:singlet/white legs:wide/grey/white "
     "shoes:cloth/black over:apron/white prop:ladle/steel"},
    {"guard",
     "sex:m age:mid face:square hair:crop/grey eyes:calm/brown brows:straight mouth:flat beard:moustache/grey hat:officer/navy/gold "
     "top:guard/navy/gold legs:plain/navy shoes:plain/black"},
    {"reporter",
     "sex:f face:oval hair:ponytail/#7a3a2c eyes:bright/#2f7a9a brows:arched mouth:grin top:jacket/tan/white legs:plain/brown "
     "shoes:plain/brown prop:mike/black"},
    {"santa",
     "sex:m age:old face:jowl build:fat eyes:happy brows:bushy/white mouth:laugh beard:full/white hat:cap/crimson/white "
     "top:coat/crimson/white legs:wide/crimson/white shoes:boots/black"},
};

}  // namespace

std::string_view WordsOfPasser(std::string_view name) {
    for (const Passer& passer : kPassers)
        if (passer.Name == name) return passer.Words;
    return {};
}

}  // namespace making
