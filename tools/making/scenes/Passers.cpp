/*
 * Keeps the looks of people who are called by a name instead of a number, and finds them by that
 * name. A look is a row of words, each a feature, a colon and its kind, with colours after
 * slashes. Two callers fetch it: WordsOf in Composition.cpp for the people in a scene's words, and
 * CompanyRoom in PlacesInside.cpp for the colleagues at their desks. Both cut the pose off the
 * name before asking and append it to the words afterwards, so the looks here carry no pose of
 * their own.
 */
#include "Passers.h"

namespace making {

namespace {

// Both views point at string literals, which live as long as the program, so Words can be handed
// out without a copy and stays valid.
struct Passer {
    std::string_view Name, Words;
};
// A look is split over several literals that are joined with nothing between them, so each piece
// but the last must end in a blank. Without the one after the boss's beard, two words would melt
// into beard:moustache/#4c4654top:suit/brown/gold. Names hold no colon and no blank, because
// callers cut at the first colon and AddPart ends a name at a blank. boss and bareboss differ in
// the hair alone, so a change to their clothes has to be made twice.
const Passer kPassers[] = {
    // Colleagues.
    {"boss",
     "sex:m age:mid face:jowl build:fat hair:combover/#4c4654 eyes:happy brows:bushy/#4c4654 mouth:grin beard:moustache/#4c4654 "
     "top:suit/brown/gold legs:plain/brown shoes:plain/black"},
    {"bareboss",
     "sex:m age:mid face:jowl build:fat hair:balding/#4c4654 eyes:happy brows:bushy/#4c4654 mouth:grin beard:moustache/#4c4654 "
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
    {"trainee",
     "sex:f face:round hair:ponytail/#3a2a30 eyes:big/#7a4a2a brows:straight mouth:oh glasses:round/wine top:blouse/yellow/white "
     "legs:skirt/navy shoes:plain/navy"},
    {"chuen",
     "sex:m face:round hair:spiky/#4a3a30 eyes:big/brown brows:straight mouth:grin top:suit/denim/red legs:plain/denim "
     "shoes:sneakers/red/white"},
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
    {"foreigner",
     "sex:m size:tall face:long hair:side/#d8a24a eyes:calm/blue brows:soft mouth:smile beard:moustache/#d8a24a top:coat/navy/white "
     "legs:plain/grey shoes:boots/brown"},
    {"litterbug",
     "sex:m face:round build:fat eyes:big/brown brows:worried mouth:oh hat:cap/green/red top:coat/green/red legs:wide/green/red "
     "shoes:boots/red"},
    {"santa",
     "sex:m age:old face:jowl build:fat eyes:happy brows:bushy/white mouth:laugh beard:full/white hat:cap/crimson/white "
     "top:coat/crimson/white legs:wide/crimson/white shoes:boots/black"},
    // People of a place.
    {"sailor",
     "sex:m face:jowl build:big hair:messy/#c0502c eyes:happy/sky brows:bushy/#c0502c mouth:laugh beard:full/#c0502c hat:cap/navy/white "
     "top:jacket/navy/white legs:plain/navy shoes:boots/black"},
    {"queuer",
     "sex:m age:mid face:long build:thin hair:side/ink eyes:calm/brown brows:soft mouth:smile top:suit/sky/navy legs:plain/navy "
     "shoes:sneakers/white/red"},
    {"seamstress",
     "sex:f age:mid face:oval build:woman hair:bun/#4a3a3a eyes:calm/brown brows:soft mouth:smile glasses:half/gold top:blouse/mint/white "
     "legs:skirt/teal shoes:cloth/black"},
    {"duckgirl",
     "sex:f size:small face:round skin:tan build:girl hair:braid/#4a3a30 eyes:big/brown brows:soft mouth:grin hat:straw/khaki "
     "top:kungfu/coral/white legs:wide/navy/white shoes:bare"},
    {"herbalist",
     "sex:f age:mid face:square build:stout hair:bun/ink eyes:stern/brown brows:bold mouth:smirk top:kungfu/jade/gold "
     "legs:wide/black/white "
     "shoes:cloth/black over:apron/brown/gold"},
    {"postman",
     "sex:m age:old face:oval skin:tan build:thin hair:crop/silver eyes:happy brows:soft mouth:smile hat:cap/jade/gold top:guard/jade/gold "
     "legs:plain/jade shoes:boots/brown over:bag/brown/tan"},
    {"painter",
     "sex:f face:thin build:thin hair:messy/#a8583a eyes:wide/teal brows:worried mouth:oh hat:beret/wine top:coat/white/sky "
     "legs:plain/denim "
     "shoes:sandals/brown prop:brush/wood/sky"},
    {"lady",
     "sex:f age:old face:oval build:woman hair:perm/white eyes:happy/sky brows:thin mouth:smile top:dress/lilac/gold legs:bare "
     "shoes:heels/purple over:pearls/white"},
    {"steersman",
     "sex:m face:square skin:tan build:strong hair:buzz/ink eyes:wide/brown brows:worried mouth:oh hat:band/red top:vest/red/gold "
     "legs:shorts/white shoes:bare"},
    {"keeper",
     "sex:m age:mid face:round build:thin hair:combover/grey eyes:calm/brown brows:worried mouth:smile glasses:round/gold "
     "top:cardigan/brown/cream legs:plain/brown shoes:plain/brown"},
    {"stationmaster",
     "sex:m age:old face:long build:man hair:balding/white eyes:calm/sky brows:bushy/white mouth:flat beard:moustache/white "
     "hat:officer/wine/gold top:guard/wine/gold legs:plain/black shoes:plain/black"},
};

}  // namespace

// The name must match exactly, capitals included, and come without its pose: clerk is found,
// clerk:hold is not. The two callers treat a miss differently. WordsOf goes on to try a name that
// starts with a digit as a number and throws if there are still no words, whereas CompanyRoom adds
// the pose to whatever comes back, so the people named in the company tables have to be listed
// here.
std::string_view WordsOfPasser(std::string_view name) {
    // The search runs from top to bottom and stops at the first hit, so of two entries with one
    // name the lower could never be reached.
    for (const Passer& passer : kPassers)
        if (passer.Name == name) return passer.Words;
    // An empty view stands for nobody. WordsOf tells it from a real entry only by its length,
    // which means that no entry in the table may have empty words.
    return {};
}

}  // namespace making
