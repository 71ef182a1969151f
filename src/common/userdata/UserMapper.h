#pragma once

#include "common/userdata/UserDataVO.h"
#include "data/mapper/IDataMapper.h"

/// Fills a whole UserDataVO: what the source doesn't have is reset.
class UserMapper : public Object, public IDataMapper {
public:
    void mapData(const Value& target, const Value& source) override;
};

/// "Trainer" and a part of the grid's id, for players who gave no name.
void nameNamelessUser(UserDataVO& user);
